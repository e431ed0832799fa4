using System.Numerics;
using System.Xml;
using System.Xml.Linq;

namespace Vorna.Engine;

/// <summary>
/// Builds the node tree of one .blueprint file and fills the marked fields of its components.
/// Everything that is wrong is noted with file, line and column; what is sound is built all the same.
/// </summary>
sealed class TemplateReader(string path, Func<TextReader> open, Func<string, Template?> load)
{
    /// <summary>The components that each kind of node brings along; class="…" replaces the first. Boxes with a style or a fill get an image too.</summary>
    static readonly Dictionary<string, string[]> kinds = new()
    {
        ["Window"] = [],
        ["Node"] = [],
        ["Image"] = ["Image"],
        ["RawImage"] = ["RawImage"],
        ["Text"] = ["Text"],
        ["Button"] = ["Button", "Image"],
        ["Toggle"] = ["Toggle", "Image"],
        ["Input"] = ["InputField", "Image"],
        ["Dropdown"] = ["Dropdown", "Image"],
        ["Slider"] = ["Slider", "Image"],
        ["Scroll"] = ["ScrollView"],
        ["List"] = ["List", "ScrollView"],
        ["HBox"] = ["HBox"],
        ["VBox"] = ["VBox"],
        ["Grid"] = ["Grid"],
        ["Skeleton"] = ["Skeleton"],
        ["Particles"] = ["Particles"],
        ["Video"] = ["VideoSurface"],
        ["Use"] = [],
    };

    static readonly Dictionary<string, (Vector2 Min, Vector2 Max, Vector2 Pivot)> anchors = new()
    {
        ["center"] = At(0.5f, 0.5f),
        ["top"] = At(0.5f, 1),
        ["bottom"] = At(0.5f, 0),
        ["left"] = At(0, 0.5f),
        ["right"] = At(1, 0.5f),
        ["top-left"] = At(0, 1),
        ["top-right"] = At(1, 1),
        ["bottom-left"] = At(0, 0),
        ["bottom-right"] = At(1, 0),
        ["stretch"] = (Vector2.Zero, Vector2.One, new Vector2(0.5f)),
    };

    readonly List<string> errors = [];
    readonly List<string> parts = [];

    // Fields are filled when the whole tree stands, because they may refer to any node of it.
    readonly List<(object Owner, Node Node, XElement Element, Source Source)> pending = [];
    readonly Dictionary<Node, (int Line, bool Own, bool Named)> places = [];
    ILookup<string, Node> byName = null!;

    public Template Read()
    {
        Node? root = null;
        try
        {
            var settings = new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit };
            using var source = open();
            using var reader = XmlReader.Create(source, settings);
            var document = XDocument.Load(reader, LoadOptions.SetLineInfo);
            root = Build(document.Root!, null);
        }
        catch (XmlException x)
        {
            errors.Add($"{path}.blueprint({x.LineNumber},{x.LinePosition}): {x.Message}");
        }
        catch (IOException x)
        {
            errors.Add($"{path}.blueprint: {x.Message}");
        }

        if (root != null)
        {
            byName = root.All().ToLookup(node => node.Name);
            AskForTaps();
            foreach (var (owner, node, element, source) in pending)
                Fill(owner, node, element, source);
        }
        return new Template(root, errors, parts);
    }

    static (Vector2, Vector2, Vector2) At(float x, float y) => (new Vector2(x, y), new Vector2(x, y), new Vector2(x, y));

    Node? Build(XElement element, Node? parent)
    {
        var kind = element.Name.LocalName;
        if (kind == "Part" && parent != null)
            return Part(element, parent);
        if (!kinds.TryGetValue(kind, out var brought))
        {
            Error(element, $"<{kind}> is neither a node kind nor a component class{Words.Near(kind, kinds.Keys.Concat(TypeIndex.ComponentNames))}");
            return null;
        }

        var name = (string?)element.Attribute("name");
        var node = kind == "Use" ? Used(element) : new Node();
        node.Name = name ?? (parent == null ? Path.GetFileName(path) : kind == "Use" ? node.Name : kind);
        places[node] = (((IXmlLineInfo)element).LineNumber, true, name != null || parent == null);
        if (parent != null)
            node.SetParent(parent);

        foreach (var component in node.Components)
            pending.Add((component, node, element, Source.Reused));
        var types = MainComponents(element, brought);
        if (kind is "Node" or "HBox" or "VBox" or "Grid" or "Scroll" or "List" && (element.Attribute("style") ?? element.Attribute("fill")) != null)
            types.Add(typeof(Image));
        foreach (var type in types)
            pending.Add((node.AddComponent(type), node, element, Source.Node));
        Place(node, element);
        CheckAttributes(node, element);
        BuildInside(node, element);
        return node;
    }

    void BuildInside(Node node, XElement element)
    {
        foreach (var child in element.Elements())
        {
            if (!kinds.ContainsKey(child.Name.LocalName) && TypeIndex.Component(child.Name.LocalName) is { } type)
                pending.Add((Wish(node, type) ?? node.AddComponent(type), node, child, Source.Component));
            else if (!node.Components.Any(component => BoundFields.Of(component.GetType()).Any(field => Holds(field, child))))
                Build(child, node);
        }
    }

    /// <summary>What a node asks of its box is said once: who uses a template changes what it asks.</summary>
    static Component? Wish(Node node, Type type) => type == typeof(LayoutElement) ? node.GetComponent<LayoutElement>() : null;

    /// <summary>A node that came with another template and is changed here: &lt;Part name="label" text="…"/&gt; inside of &lt;Use&gt;.</summary>
    Node? Part(XElement element, Node parent)
    {
        var name = (string?)element.Attribute("name") ?? "";
        if (parent.All().Select(above => above.Find(name)).FirstOrDefault(found => found != null) is not { } node || node == parent)
        {
            Error(element, $"there is no \"{name}\" to change{Words.Near(name, parent.All().Select(inner => inner.Name))}");
            return null;
        }
        foreach (var component in node.Components)
            pending.Add((component, node, element, Source.Reused));
        Place(node, element);
        CheckAttributes(node, element);
        BuildInside(node, element);
        return node;
    }

    Node Used(XElement element)
    {
        var source = (string?)element.Attribute("template");
        var template = source == null ? null : load(source);
        if (template?.Root == null)
        {
            Error((XObject?)element.Attribute("template") ?? element, source == null ? "<Use> needs template=\"…\"" : $"no template \"{source}\"");
            return new Node();
        }
        parts.Add(source!);
        var copy = NodeCopy.CopySleeping(template.Root, []);
        foreach (var node in copy.All())
            places[node] = (((IXmlLineInfo)element).LineNumber, false, true);
        return copy;
    }

    List<Type> MainComponents(XElement element, string[] brought)
    {
        var types = brought.Select(name => TypeIndex.Component($"Vorna.Engine.{name}")!).ToList();
        if (element.Attribute("class") is not { } name)
            return types;

        if (TypeIndex.Component(name.Value) is not { } type)
            Error(name, $"no component class \"{name.Value}\"{Words.Near(name.Value, TypeIndex.ComponentNames)}");
        else if (types.Count > 0)
            types[0] = type;
        else
            types.Add(type);
        return types;
    }

    void Place(Node node, XElement element)
    {
        var isUse = element.Name.LocalName is "Use" or "Part";
        if (element.Attribute("at") is { } at)
        {
            if (anchors.TryGetValue(at.Value, out var found))
                (node.AnchorMin, node.AnchorMax, node.Pivot) = found;
            else
                Error(at, $"at=\"{at.Value}\": expected one of {string.Join(", ", anchors.Keys)}");
        }
        Read(element, "anchors", 4, numbers => (node.AnchorMin, node.AnchorMax) = (new Vector2(numbers[0], numbers[1]), new Vector2(numbers[2], numbers[3])));
        Read(element, "pivot", 2, numbers => node.Pivot = new Vector2(numbers[0], numbers[1]));

        // A node that is stretched has its size from its parent.
        var hasSize = false;
        if (SizeAttribute(element) is { } size)
            hasSize = Read(size, 2, numbers => node.SizeDelta = new Vector2(numbers[0], numbers[1]));
        hasSize |= Read(element, "margin", 4, numbers =>
        {
            node.OffsetMin = new Vector2(numbers[0], numbers[3]);
            node.OffsetMax = new Vector2(-numbers[2], -numbers[1]);
        });
        if (!isUse || hasSize || node.AnchorMin != node.AnchorMax)
            node.SizeFromContent = !hasSize && node.AnchorMin == node.AnchorMax;

        Read(element, "pos", 2, numbers => node.AnchoredPosition = new Vector2(numbers[0], numbers[1]));
        Read(element, "angle", 1, numbers => node.Angle = numbers[0]);
        if (element.Attribute("scale") is { } scale)
            Read(scale, scale.Value.Contains(',') ? 2 : 1, numbers => node.Scale = new Vector2(numbers[0], numbers[^1]));
        Read(element, "layer", 1, numbers => node.Layer = (int)numbers[0]);

        if (element.Attribute("tag") is { } tag)
            node.Tag = tag.Value;
        ReadFlag(element, "active", node.SetActive);
        ReadFlag(element, "mirror", mirrors => node.Mirrors = mirrors);
    }

    /// <summary>The size of the node; a single number is the letter size of a text.</summary>
    static XAttribute? SizeAttribute(XElement element) =>
        element.Attribute("size") is { } size && (size.Value.Contains(',') || element.Name.LocalName is not ("Text" or "Part")) ? size : null;

    bool Read(XElement element, string name, int count, Action<float[]> set) =>
        element.Attribute(name) is { } attribute && Read(attribute, count, set);

    bool Read(XAttribute attribute, int count, Action<float[]> set)
    {
        try
        {
            set(TemplateValues.Numbers(attribute.Value, count));
            return true;
        }
        catch (FormatException x)
        {
            Error(attribute, $"{attribute.Name}=\"{attribute.Value}\": {x.Message}");
            return false;
        }
    }

    void ReadFlag(XElement element, string name, Action<bool> set)
    {
        if (element.Attribute(name) is not { } attribute)
            return;
        if (bool.TryParse(attribute.Value, out var value))
            set(value);
        else
            Error(attribute, $"{name}=\"{attribute.Value}\": expected true or false");
    }

    static bool IsPlacement(XAttribute attribute) => attribute.Name.LocalName is "name" or "class" or "template" or "active" or "at" or "anchors" or "pivot"
        or "margin" or "pos" or "angle" or "scale" or "layer" or "tag" or "mirror" || attribute == SizeAttribute(attribute.Parent!);

    void CheckAttributes(Node node, XElement element)
    {
        foreach (var attribute in element.Attributes())
        {
            if (IsPlacement(attribute))
                continue;
            var fields = node.Components.SelectMany(component => BoundFields.Of(component.GetType())).Select(field => field.Name).ToList();
            if (!fields.Contains(attribute.Name.LocalName))
                Error(attribute, $"<{element.Name}> has no attribute \"{attribute.Name}\"{Words.Near(attribute.Name.LocalName, fields)}");
        }
    }

    /// <summary>What is drawn takes taps where something waits for them, like a button. Whatever else stops them says so: touch="true".</summary>
    void AskForTaps()
    {
        foreach (var (owner, node, _, source) in pending)
        {
            if (source == Source.Reused)
                continue;
            if (owner is Graphic graphic)
                graphic.Touchable = node.Components.Any(WaitsForTaps);
            else if (WaitsForTaps(owner))
                node.GetComponents<Graphic>().ToList().ForEach(static shown => shown.Touchable = true);
        }
    }

    static bool WaitsForTaps(object component) => component is IPointerDown or IPointerClick or IDrag;

    // Fields

    void Fill(object owner, Node node, XElement element, Source source)
    {
        var fields = BoundFields.Of(owner.GetType());
        if (source == Source.Component)
            CheckFields(owner, fields, element);

        foreach (var field in fields)
        {
            // What the node itself takes, like its name or size, is no field of its components. Only a tag is theirs too, if one asks for it.
            var attribute = element.Attribute(field.Name);
            if (source != Source.Component && attribute != null && IsPlacement(attribute) && (field.IsReference || attribute.Name != "tag"))
                attribute = null;

            if (field.IsRecord)
                FillRecords(owner, node, field, element);
            else if (field.IsReference && (attribute != null || source != Source.Reused))
                FillReference(owner, node, field, attribute, element);
            else if (attribute != null && !field.IsReference)
                FillValue(owner, field, attribute);
        }
    }

    void CheckFields(object owner, BoundField[] fields, XElement element)
    {
        foreach (var attribute in element.Attributes())
        {
            if (!fields.Any(field => field.Name == attribute.Name.LocalName))
                Error(attribute, $"{owner.GetType().Name} has no field \"{attribute.Name}\"{Words.Near(attribute.Name.LocalName, fields.Select(field => field.Name))}");
        }
        foreach (var child in element.Elements())
        {
            if (!fields.Any(field => Holds(field, child)))
                Error(child, $"{owner.GetType().Name} has no values <{child.Name}>");
        }
    }

    static bool Holds(BoundField field, XElement child) =>
        field.IsRecord && (child.Name.LocalName == field.Name || child.Name.LocalName == (field.ElementType ?? field.Type).Name);

    /// <summary>A record is a child element with the name of its class or of the field.</summary>
    void FillRecords(object owner, Node node, BoundField field, XElement element)
    {
        var type = field.ElementType ?? field.Type;
        var records = new List<object?>();
        foreach (var child in element.Elements().Where(child => Holds(field, child)))
        {
            var record = Activator.CreateInstance(Nullable.GetUnderlyingType(type) ?? type)!;
            Fill(record, node, child, Source.Component);
            records.Add(record);
        }
        if (records.Count > 0)
            field.Set(owner, field.ElementType == null ? records[0] : field.Collect(records));
    }

    void FillValue(object owner, BoundField field, XAttribute attribute)
    {
        try
        {
            field.Set(owner, field.ElementType is { } type
                ? field.Collect([.. TemplateValues.Split(attribute.Value).Select(text => TemplateValues.Read(type, text))])
                : TemplateValues.Read(field.Type, attribute.Value));
        }
        catch (Exception x) when (x is FormatException or ArgumentException or OverflowException)
        {
            Error(attribute, $"{attribute.Name}=\"{attribute.Value}\": {x.Message}");
        }
    }

    void FillReference(object owner, Node node, BoundField field, XAttribute? attribute, XElement element)
    {
        var at = (XObject?)attribute ?? element;
        var what = $"{owner.GetType().Name}.{field.Name}";
        if (field.ElementType is { } type)
        {
            if ((attribute?.Value ?? (field.Path.EndsWith('*') ? field.Path : null)) is { } paths)
                field.Set(owner, field.Collect([.. TemplateValues.Split(paths).SelectMany(path => FindEach(what, node, type, path, at))]));
            return;
        }
        if (owner is not Component && attribute == null)
            return;

        var optional = attribute == null && field.IsOptional;
        if (attribute?.Value == "")
            return;
        if (Find(what, node, field.Type, attribute?.Value ?? field.Path, optional, at) is { } found)
            field.Set(owner, found);
    }

    /// <summary>"rows/*" stands for all children of a node, "*" for those of the component's own.</summary>
    IEnumerable<object?> FindEach(string what, Node node, Type type, string path, XObject at)
    {
        if (!path.EndsWith('*'))
            return Find(what, node, type, path, false, at) is { } one ? [one] : [];
        return (path == "*" ? node : Find(what, node, typeof(Node), path[..^2], false, at)) is not Node parent ? []
            : type == typeof(Node) ? parent.Children
            : parent.Children.Select(child => child.Components.FirstOrDefault(type.IsInstanceOfType)).Where(found => found != null);
    }

    object? Find(string what, Node node, Type type, string path, bool optional, XObject at)
    {
        var hits = path.StartsWith("Blueprints/") ? OtherTemplate(path, at) : Candidates(node, path, optional);
        if (hits.Count == 0)
        {
            if (!optional)
                Error(at, $"{what} needs a node \"{path}\"{Words.Near(path, byName.Select(group => group.Key))}");
            return null;
        }

        // A name that is given twice is no question when only one of the nodes fits.
        var fitting = type == typeof(Node) ? hits : [.. hits.Where(hit => hit.Components.Any(type.IsInstanceOfType))];
        if (fitting.Count == 0)
        {
            if (!optional)
                Error(at, $"{what}: node \"{path}\" ({Where(hits[0])}) carries no {type.Name}");
            return null;
        }
        if (fitting.Count > 1)
        {
            if (!optional)
                Error(at, $"{what}: \"{path}\" fits {fitting.Count} nodes: {string.Join(", ", fitting.Select(Where))}; write more of the path");
            return null;
        }
        return type == typeof(Node) ? fitting[0] : fitting[0].Components.First(type.IsInstanceOfType);
    }

    List<Node> OtherTemplate(string path, XObject at)
    {
        if (load(path)?.Root is { } root)
        {
            parts.Add(path);
            return [root];
        }
        Error(at, $"no template \"{path}\"");
        return [];
    }

    /// <summary>Of several nodes with the name, those below the component's node win, then those of the own file.</summary>
    List<Node> Candidates(Node node, string path, bool onlyBelow)
    {
        var names = path.Split('/');
        var hits = byName[names[^1]].Where(hit => hit.Fits(names)).ToList();
        if (onlyBelow)
            hits.RemoveAll(hit => !IsBelow(hit, node));
        hits = Prefer(hits, hit => IsBelow(hit, node));
        hits = Prefer(hits, hit => places[hit].Own);
        return Prefer(hits, hit => places[hit].Named);
    }

    static List<Node> Prefer(List<Node> nodes, Func<Node, bool> better)
    {
        if (nodes.Count < 2)
            return nodes;
        var chosen = nodes.Where(better).ToList();
        return chosen.Count > 0 ? chosen : nodes;
    }

    static bool IsBelow(Node node, Node? above)
    {
        var current = node;
        while (current != null && current != above)
            current = current.Parent;
        return current != null;
    }

    /// <summary>Where the attributes of a component stand.</summary>
    enum Source
    {
        /// <summary>On the element of its node, beside the node's own.</summary>
        Node,

        /// <summary>On an element of its own.</summary>
        Component,

        /// <summary>It came filled with another template; only what is written here changes.</summary>
        Reused,
    }

    string Where(Node node) => $"{path}.blueprint({places[node].Line})";

    void Error(XObject at, string text)
    {
        var line = (IXmlLineInfo)at;
        errors.Add($"{path}.blueprint({line.LineNumber},{line.LinePosition}): {text}");
    }
}
