using System.Data.Common;
using System.Text.Json;
using System.Xml;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna;

static class Program
{
    static readonly (string Name, string Arguments, string Meaning, Func<Arguments, int> Run)[] commands =
    [
        ("play", "", "play; without a command the same", Game.Play),
        ("server", "", "the game service alone, for the clients of this machine", Commands.Server),
        ("gallery", "[PAGE]", "every widget and template, to look at and to click", Commands.Gallery),
        ("walk", "FOLDER [WAY]", "somebody goes all ways through the game, or one, with a picture of each screen", Walk.Run),
        ("picture", "NAME FILE.png", "a template or a page of the gallery, drawn without a display", Commands.Picture),
    ];

    static int Run(Func<Arguments, int> command, Arguments arguments)
    {
        try
        {
            return command(arguments);
        }
        catch (NoDisplayException failure)
        {
            return Complain(failure.Missing.Count > 0
                ? $"The window can't be opened, because the system lacks {string.Join(" and ", failure.Missing)}."
                : $"There is no display to open the window on ({failure.Message}). What works without one: server, picture.");
        }
    }

    static int Main(string[] words)
    {
        CallingConsole.Attach();
        try
        {
            return Run(new Arguments(words));
        }
        catch (MisunderstoodException fault)
        {
            return Complain($"{fault.Message} --help names all that there is.", 2);
        }
        catch (UnauthorizedAccessException denied)
        {
            return Complain($"Vorna keeps its players in your own folder and may not write there. {denied.Message}");
        }
        catch (NewerDatabaseException newer)
        {
            return Complain(newer.Message);
        }
        catch (Exception failure) when (failure is IOException or DbException)
        {
            return Complain($"Vorna can't keep its files. {failure.Message}");
        }
        catch (Exception damage) when (damage is XmlException or JsonException or InvalidDataException)
        {
            return Complain($"A file of Vorna is damaged. Please install it again; your players stay. {damage.Message}");
        }
    }

    /// <summary>A box that nobody expects would keep whoever reads it waiting.</summary>
    static int Complain(string text, int result = 1)
    {
        Console.Error.WriteLine(text);
        if (!CallingConsole.IsRead)
            GameWindow.Complain("Vorna", text);
        return result;
    }

    static int Run(Arguments arguments)
    {
        if (arguments.WantsHelp)
        {
            Explain(Console.Out);
            return 0;
        }
        TypeIndex.Prepare();
        Pictures.Prepare();
        var name = arguments.Next() ?? "play";
        foreach (var command in commands)
        {
            if (command.Name != name)
                continue;
            if (command.Arguments.Length == 0 && arguments.Rest is [var word, ..])
                throw new MisunderstoodException($"{name} takes no word like \"{word}\".");
            return Run(command.Run, arguments);
        }
        throw new MisunderstoodException($"There is no command \"{name}\".");
    }

    static void Explain(TextWriter to)
    {
        to.WriteLine("Commands:");
        foreach (var command in commands)
            to.WriteLine($"  {command.Name + " " + command.Arguments,-26}{command.Meaning}");
        to.WriteLine("""
            Settings:
              --profile NAME            a player of your own on this machine
              --size WIDTHxHEIGHT       size of the window or picture
              --lang CODE               en, ar and others
              --frames NUMBER           end after so many drawn frames, for measuring
              --server ADDRESS          play on a friend's server, such as http://192.168.1.20:8080
              --dice forced             for developers: say at the table what your dice show
              --reels forced            for developers: say what the slot machine shows
              --listen ADDRESS[:PORT]   where the server listens; 0.0.0.0 lets friends on your network in, and 0.0.0.0:8711 at this port
              --data FOLDER             where the server keeps its players
            """);
    }
}
