using System.Numerics;
using System.Text.RegularExpressions;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Every template of the repository can be read, has its texts, appears, is laid out and drawn.</summary>
public class TemplateTests
{
    /// <summary>They are asked for between other tests, which can have templates of their own.</summary>
    public static TheoryData<string> Folders
    {
        get
        {
            App.Restart();
            return [.. Engine.Templates.All.Select(FolderOf).Distinct()];
        }
    }

    static string FolderOf(string path) => Path.GetDirectoryName(path)!.Replace('\\', '/');

    [Theory]
    [MemberData(nameof(Folders))]
    public void All_templates_of_a_folder_are_sound(string folder)
    {
        TestApp.Start();
        var faults = new List<string>();
        foreach (var path in Engine.Templates.All.Where(path => FolderOf(path) == folder))
        {
            faults.AddRange(Engine.Templates.Errors(path));
            void Note(string text, LogType type, string trace)
            {
                // There is no server here, so reports about the game can't leave.
                if (text.StartsWith("Request", StringComparison.Ordinal) || text.StartsWith("StartRequestScrect ", StringComparison.Ordinal))
                    return;
                if (type is LogType.Exception or LogType.Error || text.StartsWith("There is no text", StringComparison.Ordinal))
                    faults.Add($"{path}: {text}");
            }
            Log.Written += Note;
            var canvas = new Node("canvas", Scene.Current.Root) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
            Gallery.Show(path, canvas);
            Scene.Current.Step();
            Painter.Picture(Scene.Current.Root, 0.25f).Dispose();
            canvas.DestroyNow();
            Log.Written -= Note;
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    /// <summary>What is behind is twice as dark there: else its titles are read between the words.</summary>
    [Fact]
    public void Windows_without_a_panel_that_begin_with_rays_have_a_ground_of_their_own() => Assert.DoesNotContain(Engine.Templates.All, static path =>
        Regex.IsMatch(File.ReadAllText(Path.Combine(Engine.Templates.Root, $"{path}.blueprint")), """<Window[^>]*>\s*<Node name="Panel" at="stretch">\s*<Image [^>]*Look/rays"""));

    [Theory]
    [InlineData("Blueprints/UI/Plaza/PrivateChat/Gift", "title")]
    [InlineData("Blueprints/UI/Room/UIVoteRankDetails", "nickname")]
    public void The_widest_name_stays_in_its_place(string template, string part)
    {
        TestApp.Start();
        var label = Engine.Templates.Create(template, Scene.Current.Root)!.All().First(node => node.Name == part).GetComponent<Text>()!;
        label.Content = new string('W', 16);
        Scene.Current.Step(0);
        Assert.All(label.CharacterBoxes, box => Assert.True(box.Max.X <= label.Node.Rect.Max.X + 1));
    }

    /// <summary>Lists use their rows again, for somebody else.</summary>
    [Fact]
    public void Every_row_about_a_player_looks_like_his_own_just_while_his_head_is_in_it()
    {
        const int me = 5, other = 6;
        TestApp.Start();
        PlayerData.Inst.id = me;
        var templates = Engine.Templates.All.Where(static path => Engine.Templates.Load(path)!.GetComponentInChildren<PlayerRow>(withInactive: true) != null).ToArray();
        Assert.NotEmpty(templates);
        Assert.All(templates, static path => Assert.All(Engine.Templates.Create(path, Scene.Current.Root)!.GetComponentsInChildren<PlayerRow>(withInactive: true), static row =>
        {
            var head = row.GetComponentInChildren<HeadInfo>(withInactive: true)!;
            Assert.Equal(["row", "row self", "row"], new[] { other, me, other }.Select(player =>
            {
                head.Show(player, null);
                return row.GetComponent<Image>()!.Style;
            }));
        }));
    }

    /// <summary>Signs that point across change their side with the direction of reading, and angles don't: one that is turned to point down would point up.</summary>
    [Fact]
    public void What_points_is_not_both_mirrored_and_turned()
    {
        TestApp.Start();
        string[] pointing = ["Textures/Icons/caret-left", "Textures/Icons/caret-right", "Textures/Icons/paper-plane", "Textures/Emoji/point-up"];
        var faults = Engine.Templates.All.SelectMany(path => Engine.Templates.Load(path)!.GetComponentsInChildren<Image>(withInactive: true)
            .Where(image => Array.Exists(pointing, name => image.Sprite?.Name.StartsWith(name, StringComparison.Ordinal) == true) && image.Node.WorldAngle % 180 != 0 && !KeepsSides(image.Node))
            .Select(image => $"{path}: {image.Node.Path}"));
        Assert.Empty(faults);

        static bool KeepsSides(Node? node) => node != null && (node.Mirrors is { } own ? !own : KeepsSides(node.Parent));
    }

    /// <summary>Workers read ahead while the frame reads too, and the look is not known yet.</summary>
    [Fact]
    public void Templates_can_be_read_on_several_threads_at_once()
    {
        for (var round = 0; round < 5; round++)
        {
            App.Restart();
            string[] wanted = [UIDataMgr.UIMain.path, UIDataMgr.UIStart.path, UIDataMgr.UIChatRoom.path, UIDataMgr.UITravel.path];
            var workers = wanted.Select(Engine.Templates.Prepare).ToList();
            var own = wanted.Select(Engine.Templates.Load).ToList();
            Workers.Await(TimeSpan.FromMinutes(1));
            Assert.All(workers, static worker => Assert.True(worker.IsCompletedSuccessfully));
            Assert.All(wanted, static path => Assert.Empty(Engine.Templates.Errors(path)));
            Assert.Equal(own, wanted.Select(Engine.Templates.Load));
        }
    }
}
