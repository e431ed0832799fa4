using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>The words of the command line, with the settings taken out.</summary>
sealed class Arguments
{
    readonly Queue<string> words = new();

    public Arguments(string[] line)
    {
        for (var i = 0; i < line.Length; i++)
        {
            if (!line[i].StartsWith("--"))
            {
                words.Enqueue(line[i]);
                continue;
            }
            var setting = line[i];
            if (setting == "--help")
            {
                WantsHelp = true;
                continue;
            }
            var value = i + 1 < line.Length ? line[++i] : "";
            switch (setting)
            {
                case "--profile":
                    Launch.Profile = value;
                    break;
                case "--lang":
                    Launch.Language = value;
                    break;
                case "--dice":
                    Launch.ForcedDice = value == "forced";
                    break;
                case "--listen":
                    Listen = value;
                    break;
                case "--server":
                    Server = value;
                    break;
                case "--frames" when int.TryParse(value, CultureInfo.InvariantCulture, out var frames):
                    Frames = frames;
                    break;
                case "--size" when value.Split('x') is [var width, var height]
                    && int.TryParse(width, CultureInfo.InvariantCulture, out var w) && int.TryParse(height, CultureInfo.InvariantCulture, out var h) && w > 0 && h > 0:
                    Size = new GameWindow.Size(w, h);
                    break;
                default:
                    Console.Error.WriteLine($"This setting is not understood: {setting} {value}. --help names all.");
                    break;
            }
        }
    }

    public bool WantsHelp { get; }

    public GameWindow.Size? Size { get; }

    public string? Listen { get; }

    /// <summary>The address of a friend's server; without it the one of this machine is used.</summary>
    public string? Server { get; }

    /// <summary>The program ends after it has drawn so many frames, and says when the first one was seen.</summary>
    public int? Frames { get; }

    public GameWindow OpenWindow() => new("Vorna", Size) { Icon = "Textures/Look/petals", Bars = StyleSheet.Colour("lagoon-6"), MostFrames = Frames };

    public string? Next() => words.TryDequeue(out var word) ? word : null;

    /// <summary>The words that nobody has asked for.</summary>
    public IReadOnlyList<string> Rest => [.. words];
}
