using System.Globalization;
using System.Net;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna;

/// <summary>What was typed behind the program's name and makes no sense. The message says what does.</summary>
sealed class MisunderstoodException(string message) : Exception(message);

/// <summary>The words of the command line, with the settings taken out. A setting that isn't understood ends the program: somebody else's player or data could open in its place.</summary>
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
            if (line[i] == "--help")
            {
                WantsHelp = true;
                continue;
            }
            var parts = line[i].Split('=', 2);
            var value = parts.Length > 1 ? parts[1] : i + 1 < line.Length && !line[i + 1].StartsWith("--") ? line[++i] : "";
            Take(parts[0], value);
        }
    }

    void Take(string setting, string value)
    {
        switch (setting)
        {
            case "--profile" or "--lang" or "--dice" or "--reels" or "--listen" or "--data" or "--server" or "--frames" or "--size" when value.Length == 0:
                throw new MisunderstoodException($"{setting} needs a value.");
            case "--profile":
                Launch.Profile = value;
                break;
            case "--lang":
                Launch.Language = value;
                break;
            case "--dice" when value == "forced":
                Launch.ForcedDice = true;
                ServerOptions = ServerOptions with { ForcedDice = true };
                break;
            case "--reels" when value == "forced":
                Launch.ForcedReels = true;
                ServerOptions = ServerOptions with { ForcedReels = true };
                break;
            case "--listen" when IPEndPoint.TryParse(value, out var place):
                ServerOptions = ServerOptions with { Listen = place.Address, WebPort = place.Port };
                break;
            case "--data":
                ServerOptions = ServerOptions with { DataFolder = Path.GetFullPath(value) };
                break;
            case "--server":
                Server = value;
                break;
            case "--frames" when int.TryParse(value, CultureInfo.InvariantCulture, out var frames) && frames > 0:
                Frames = frames;
                break;
            case "--size" when value.Split('x') is [var width, var height]
                && int.TryParse(width, CultureInfo.InvariantCulture, out var w) && int.TryParse(height, CultureInfo.InvariantCulture, out var h) && w > 0 && h > 0:
                Size = new GameWindow.Size(w, h);
                break;
            case "--dice" or "--reels" or "--listen" or "--frames" or "--size":
                throw new MisunderstoodException($"{setting} can't be \"{value}\".");
            default:
                throw new MisunderstoodException($"There is no setting {setting}.");
        }
    }

    public bool WantsHelp { get; }

    public GameWindow.Size? Size { get; private set; }

    /// <summary>Where the server of this machine listens and keeps its data.</summary>
    public ServerOptions ServerOptions { get; private set; } = new();

    /// <summary>The address of a friend's server; without it the one of this machine is used.</summary>
    public string? Server { get; private set; }

    /// <summary>The program ends after it has drawn so many frames, and says when the first one was seen.</summary>
    public int? Frames { get; private set; }

    public GameWindow OpenWindow() => new("Vorna", Size) { Icon = "Textures/Look/petals", Bars = StyleSheet.Colour("lagoon-6"), MostFrames = Frames };

    public string? Next() => words.TryDequeue(out var word) ? word : null;

    /// <summary>The words that nobody has asked for.</summary>
    public IReadOnlyList<string> Rest => [.. words];
}
