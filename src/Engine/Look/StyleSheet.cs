using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>The look, read from Blueprints/styles.blueprint: colours, gradients, shadows, and the styles that images and texts take by name.</summary>
public static class StyleSheet
{
    static readonly AppStatic<Sheet> sheet = new(static () => new Sheet());

    /// <summary>Half of it is known only to the thread that reads it; others wait for the whole.</summary>
    [ThreadStatic]
    static Sheet? reading;

    static Sheet Current => reading ?? sheet.Value;

    /// <summary>A colour by its name in the look, or written as #RGB, #RRGGBB or #RRGGBBAA.</summary>
    public static SKColor Colour(string text)
    {
        if (Current.Colours.TryGetValue(text, out var colour))
            return colour;
        if (ParseHex(text) is { } written)
            return written;
        throw Unknown("colour", text, Current.Colours.Keys);
    }

    /// <summary>The same, or null for a text that is no colour.</summary>
    public static SKColor? FindColour(string text) => Current.Colours.TryGetValue(text, out var colour) ? colour : ParseHex(text);

    /// <summary>A colour as it is written in the tags of a text, where common names like "red" count too.</summary>
    public static SKColor? TextColour(string text) => Markup.ColourOf(text);

    /// <summary>The gradient of a name, or else the colour.</summary>
    public static Fill Fill(string text) => Current.Fills.GetOrAdd(text, static text =>
        Engine.Fill.OfColours(text) ?? throw Unknown("colour or gradient", text, Current.Fills.Keys.Concat(Current.Colours.Keys)));

    public static Corners Corners(string text) => Current.Corners.GetOrAdd(text, static text =>
    {
        var numbers = text.Split(' ', ',').Select(part => float.TryParse(part, CultureInfo.InvariantCulture, out var number) ? number : float.NaN).ToArray();
        return numbers switch
        {
            [var all] when !float.IsNaN(all) => new Corners(all, all, all, all),
            [var a, var b, var c, var d] when !float.IsNaN(a + b + c + d) => new Corners(a, b, c, d),
            _ => throw Unknown("radius", text, Current.Corners.Keys),
        };
    });

    public static Shadows Shadows(string text) => Current.Shadows.GetOrAdd(text, static text =>
        text.Contains(' ') ? Engine.Shadows.OfList(text, text) : throw Unknown("shadow", text, Current.Shadows.Keys));

    /// <summary>The style of a box, like "btn green".</summary>
    public static BoxStyle Box(string name) => Current.Boxes.TryGetValue(name, out var style) ? style : throw Unknown("style", name, Current.Boxes.Keys);

    public static TextStyle Text(string name) =>
        Current.Texts.TryGetValue(name, out var style) ? style : throw Unknown("text style", name, Current.Texts.Keys);

    /// <summary>A style with some of its values replaced; the same replacements give the same object.</summary>
    internal static BoxStyle Box(BoxStyle? style, Fill? fill, Corners? corners, Stroke? stroke, Shadows? shadows, bool? glint) =>
        Current.Variants.GetOrAdd((style, fill, corners, stroke, shadows, glint), static key => new BoxStyle
        {
            Name = key.Item1?.Name ?? "",
            Fill = key.Item2 ?? key.Item1?.Fill,
            Corners = key.Item3 ?? key.Item1?.Corners ?? Engine.Corners.Sharp,
            Stroke = key.Item4 ?? key.Item1?.Stroke,
            Shadows = key.Item5 ?? key.Item1?.Shadows ?? Engine.Shadows.None,
            Lip = key.Item1?.Lip,
            Label = key.Item1?.Label,
            Glint = key.Item6 ?? key.Item1?.Glint ?? false,
            Rimline = key.Item1?.Rimline,
            Below = key.Item1?.Below ?? 0,
        });

    static SKColor? ParseHex(string text)
    {
        if (!text.StartsWith('#') || !uint.TryParse(text.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var value))
            return null;
        return text.Length switch
        {
            4 => new SKColor((byte)((value >> 8) * 17), (byte)((value >> 4 & 15) * 17), (byte)((value & 15) * 17)),
            7 => new SKColor(value | 0xFF000000),
            9 => new SKColor(value >> 8 | value << 24),
            _ => null,
        };
    }

    static FormatException Unknown(string what, string name, IEnumerable<string> names)
    {
        var near = names.Where(known => known.Length > 2 && (known.StartsWith(name, StringComparison.OrdinalIgnoreCase) || name.StartsWith(known, StringComparison.OrdinalIgnoreCase)));
        return new FormatException($"no {what} \"{name}\" in the style sheet{(near.FirstOrDefault() is { } one ? $"; did you mean \"{one}\"?" : "")}");
    }

    sealed class Sheet
    {
        public readonly Dictionary<string, SKColor> Colours = [];
        public readonly ConcurrentDictionary<string, Fill> Fills = [];
        public readonly ConcurrentDictionary<string, Corners> Corners = [];
        public readonly ConcurrentDictionary<string, Shadows> Shadows = [];
        public readonly Dictionary<string, BoxStyle> Boxes = [];
        public readonly Dictionary<string, TextStyle> Texts = [];
        public readonly ConcurrentDictionary<(BoxStyle?, Fill?, Corners?, Stroke?, Shadows?, bool?), BoxStyle> Variants = [];

        public Sheet()
        {
            Corners["oval"] = new Corners(0, 0, 0, 0, IsOval: true);
            var file = Path.Combine(Templates.Root, "Blueprints", "styles.blueprint");
            if (!File.Exists(file))
            {
                Log.Error($"{file} is missing: everything is drawn without styles");
                return;
            }
            // The entries refer to each other by name, in the order of the file.
            reading = this;
            try
            {
                foreach (var entry in XDocument.Load(file).Root!.Elements())
                    Add(entry, (string)entry.Attribute("name")!);
            }
            finally
            {
                reading = null;
            }
        }

        void Add(XElement entry, string name)
        {
            string? Text(string attribute) => (string?)entry.Attribute(attribute);
            float Number(string attribute) => (float?)entry.Attribute(attribute) ?? 0;
            T? Read<T>(string attribute, Func<string, T> parse) where T : class => Text(attribute) is { } text ? parse(text) : null;
            SKColor? ColourOf(string attribute) => Text(attribute) is { } text ? Colour(text) : null;

            switch (entry.Name.LocalName)
            {
                case "Colour":
                    Colours[name] = Colour(Text("value")!);
                    break;
                case "Gradient":
                    var centre = Text("centre")?.Split(',').Select(part => float.Parse(part, CultureInfo.InvariantCulture)).ToArray();
                    Fills[name] = centre == null
                        ? Engine.Fill.OfStops(name, Text("stops")!, Number("angle"))
                        : Engine.Fill.OfStops(name, Text("stops")!, 0, new Vector2(centre[0], centre[1]), Text("radius") == "corner" ? null : Number("radius"));
                    break;
                case "Radius":
                    var radius = Number("value");
                    Corners[name] = new Corners(radius, radius, radius, radius);
                    break;
                case "Shadow":
                    Shadows[name] = Engine.Shadows.OfList(name, Text("list")!);
                    break;
                case "TextStyle":
                    Texts[name] = new TextStyle
                    {
                        Name = name,
                        Size = Number("size"),
                        Weight = (int)Number("weight"),
                        Line = Number("line"),
                        Colour = ColourOf("colour"),
                        Gradient = Read("gradient", Fill),
                        Outline = Read("outline", Outline.Parse),
                        Drop = Read("drop", Drop.Parse),
                    };
                    break;
                case "Style":
                    var rimline = Text("rimline")?.Split(' ');
                    Boxes[name] = new BoxStyle
                    {
                        Name = name,
                        Fill = Read("fill", Fill),
                        Corners = Read("radius", StyleSheet.Corners) ?? Engine.Corners.Sharp,
                        Stroke = Read("stroke", Stroke.Parse),
                        Shadows = Read("shadow", StyleSheet.Shadows) ?? Engine.Shadows.None,
                        Lip = ColourOf("lip"),
                        Label = ColourOf("label"),
                        Glint = Text("glint") == "true",
                        Rimline = rimline == null ? null : new Rimline(float.Parse(rimline[0]), float.Parse(rimline[1]), Colour(rimline[2])),
                        Below = Number("below"),
                    };
                    break;
                default:
                    Log.Error($"styles.blueprint: <{entry.Name}> is no part of a style sheet");
                    break;
            }
        }
    }
}
