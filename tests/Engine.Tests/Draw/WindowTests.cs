using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Vorna.Engine.Tests;

/// <summary>The real window and its events, on a screen that nobody sees.</summary>
public unsafe class WindowTests
{
    public WindowTests()
    {
        App.Restart();
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "dummy"u8);
    }

    /// <summary>Drawn larger and back while a frame lasts, it has new pixels, which are black, in the same place.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_window_that_has_its_former_size_again_shows_everything(bool isHeld)
    {
        using var window = new GameWindow("screen", new GameWindow.Size(540, 960));
        var middle = new List<uint>();
        Run(window, frame =>
        {
            int count;
            var windows = SDL_GetWindows(&count);
            var pixels = SDL_GetWindowSurface(windows[0]);
            if (frame is 10 or 20)
                middle.Add(((uint*)pixels->pixels)[pixels->pitch / sizeof(uint) * 480 + 270] & 0xFFFFFF);
            if (frame == 11)
            {
                SDL_ClearSurface(pixels, 0, 0, 0, 1);
                var changed = new SDL_Event { window = new SDL_WindowEvent { type = SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED, windowID = SDL_GetWindowID(windows[0]), data1 = 540, data2 = 960 } };
                SDL_PushEvent(&changed);
            }
            SDL_free(windows);
        }, isHeld);
        Assert.Equal([0xFF0000, 0xFF0000], middle);
    }

    [Theory]
    [InlineData(733, 1217)]
    [InlineData(1000, 761)]
    [InlineData(547, 973)]
    [InlineData(401, 997)]
    public void What_covers_everything_leaves_no_line_at_the_edge(int width, int height)
    {
        using var window = new GameWindow("screen", new GameWindow.Size(width, height));
        new Node("beneath", Scene.Current.Root) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One }.AddComponent<Image>().Fill = "#FFFFFF";
        var (area, _) = GameWindow.Fit(width, height);
        var corners = new List<uint>();
        Run(window, frame =>
        {
            if (frame != Frames.Last)
                return;
            int count;
            var windows = SDL_GetWindows(&count);
            var pixels = SDL_GetWindowSurface(windows[0]);
            foreach (var (x, y) in ((int, int)[])[(area.Left, area.Top), (area.Right - 1, area.Bottom - 1)])
                corners.Add(((uint*)pixels->pixels)[pixels->pitch / sizeof(uint) * y + x] & 0xFFFFFF);
            SDL_free(windows);
        });
        Assert.Equal([0xFF0000, 0xFF0000], corners);
        Assert.True(area.Width == width || area.Height == height);
    }

    [Fact]
    public void A_small_thing_at_the_edge_leaves_no_streak_beside_the_game()
    {
        using var window = new GameWindow("wide", new GameWindow.Size(800, 480));
        var beside = new List<uint>();
        Run(window, frame =>
        {
            if (frame == 1)
                new Node("thing", Scene.Current.Root) { AnchorMin = new Vector2(0, 0.5f), AnchorMax = new Vector2(0, 0.5f), SizeDelta = new Vector2(200, 100) }.AddComponent<Image>().Fill = "#FFFFFF";
            if (frame != Frames.Last)
                return;
            int count;
            var windows = SDL_GetWindows(&count);
            var pixels = SDL_GetWindowSurface(windows[0]);
            foreach (var y in (int[])[240, 400])
                beside.Add(((uint*)pixels->pixels)[pixels->pitch / sizeof(uint) * y + GameWindow.Fit(800, 480).Area.Left - 2] & 0xFFFFFF);
            SDL_free(windows);
        });
        Assert.NotEqual(0u, beside[0]);
        Assert.Equal(beside[1], beside[0]);
    }

    /// <summary>Lam and alef are one sign, and a word that is too long for its row can be broken between them. The window asks where the caret stands.</summary>
    [Fact]
    public void Whoever_has_written_no_and_no_again_in_arabic_can_go_back_through_all_rows()
    {
        using var window = new GameWindow("keyboard", new GameWindow.Size(270, 480));
        var field = new Node("field") { SizeDelta = new Vector2(264, 600) }.AddComponent<InputField>();
        field.Multiline = true;
        field.Node.SetParent(Scene.Current.Root);
        field.Focus();
        Keys.Type(string.Concat(Enumerable.Repeat("لا", 20)));
        Run(window, static _ => Keys.Press("Right"));
        Assert.Equal(40 - Frames.Last, field.Caret);
    }

    [Fact]
    public void A_text_that_can_not_be_laid_out_does_not_end_the_game()
    {
        using var window = new GameWindow("keyboard", new GameWindow.Size(270, 480));
        var field = new Node("field", Scene.Current.Root) { SizeDelta = new Vector2(400, 100) }.AddComponent<InputField>();
        field.UseLabel<Unreadable>();
        field.Focus();
        Keys.Type("!");
        var frames = 0;
        Run(window, frame => frames = frame);
        Assert.Equal(Frames.Last, frames);
    }

    sealed class Unreadable : Text
    {
        protected override string Markup => Content.Length == 0 ? "" : throw new InvalidOperationException("unreadable");
    }

    /// <summary>Windows tells of the right Alt key as of Ctrl and Alt together. On many keyboards "á" is Alt and A.</summary>
    [Fact]
    public void Whoever_writes_a_letter_with_the_right_alt_key_keeps_what_he_has_written()
    {
        using var window = new GameWindow("keyboard", new GameWindow.Size(270, 480));
        var field = new Node("field", Scene.Current.Root).AddComponent<InputField>();
        field.Content = "est";
        field.Focus();
        Run(window, frame =>
        {
            if (frame == 2)
            {
                var key = new SDL_Event { key = new SDL_KeyboardEvent { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = SDL_Keycode.SDLK_A, mod = SDL_Keymod.SDL_KMOD_LCTRL | SDL_Keymod.SDL_KMOD_RALT } };
                SDL_PushEvent(&key);
            }
            if (frame == 4)
                Keys.Type("á");
        });
        Assert.Equal("está", field.Content);
    }

    /// <summary>An input method takes the letters, and lets the space through that ends their word. On Linux the word is told last.</summary>
    [Fact]
    public void The_space_after_a_word_of_an_input_method_stands_behind_it()
    {
        using var window = new GameWindow("keyboard", new GameWindow.Size(270, 480));
        var field = new Node("field", Scene.Current.Root).AddComponent<InputField>();
        field.Focus();
        var shown = "";
        Run(window, frame =>
        {
            if (frame == 2)
                Push(SDL_EventType.SDL_EVENT_TEXT_EDITING, "việt");
            if (frame == 4)
            {
                shown = field.Label!.Content;
                var space = new SDL_Event { key = new SDL_KeyboardEvent { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = SDL_Keycode.SDLK_SPACE } };
                SDL_PushEvent(&space);
                Push(SDL_EventType.SDL_EVENT_TEXT_EDITING, "");
                Push(SDL_EventType.SDL_EVENT_TEXT_INPUT, " ");
                Push(SDL_EventType.SDL_EVENT_TEXT_INPUT, "việt");
            }
            if (frame == 6)
                Push(SDL_EventType.SDL_EVENT_TEXT_INPUT, "nam");
        });
        Assert.Equal(("việt", "việt nam"), (shown, field.Content));

        static void Push(SDL_EventType type, string text)
        {
            // The window reads it later.
            var letters = (byte*)Marshal.StringToCoTaskMemUTF8(text);
            var told = type == SDL_EventType.SDL_EVENT_TEXT_INPUT
                ? new SDL_Event { text = new SDL_TextInputEvent { type = type, text = letters } } : new SDL_Event { edit = new SDL_TextEditingEvent { type = type, text = letters } };
            SDL_PushEvent(&told);
        }
    }

    [Fact]
    public void Two_quick_clicks_count_twice_also_when_a_long_frame_has_kept_them_waiting()
    {
        using var window = new GameWindow("mouse", new GameWindow.Size(270, 480));
        var (button, heard) = (new Node("button", Scene.Current.Root) { SizeDelta = new Vector2(1080, 1920) }, new List<string>());
        button.AddComponent<Image>();
        button.AddComponent<Ear>().Heard = heard;
        Run(window, frame =>
        {
            // It lies over the picture that came last.
            button.SetAsLastSibling();
            if (frame != 5)
                return;
            Thread.Sleep(200);
            foreach (var type in (SDL_EventType[])[SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP])
            {
                var click = new SDL_Event { button = new SDL_MouseButtonEvent { type = type, button = (byte)SDLButton.SDL_BUTTON_LEFT, x = 135, y = 240 } };
                SDL_PushEvent(&click);
            }
        });
        Assert.Equal(2, heard.Count(static word => word == "button click"));
    }

    /// <summary>Its second half came over the question, and said yes to what nobody had read.</summary>
    [Fact]
    public void Whoever_closes_the_window_with_a_double_click_is_asked_all_the_same()
    {
        using var window = new GameWindow("closed", new GameWindow.Size(270, 480));
        var (questions, frames) = (0, 0);
        GameWindow.StaysOpen = () => ++questions == 1;
        Run(window, frame =>
        {
            frames = frame;
            foreach (var seconds in (double[])(frame switch { 5 => [10, 10.2], 15 => [12], _ => [] }))
            {
                var close = new SDL_Event { window = new SDL_WindowEvent { type = SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED, timestamp = (ulong)(seconds * 1e9) } };
                SDL_PushEvent(&close);
            }
        });
        Assert.Equal(2, questions);
        Assert.InRange(frames, 15, Frames.Last - 1);
    }

    /// <summary>Windows keeps the loop waiting meanwhile, and only asks for the picture.</summary>
    [Fact]
    public void The_game_goes_on_while_somebody_moves_its_window()
    {
        using var window = new GameWindow("held", new GameWindow.Size(270, 480));
        var frames = new List<string>();
        Run(window, frame =>
        {
            frames.Add($"{frame} begins");
            if (frame == 1)
            {
                // A long one, in which Windows asks as well.
                Thread.Sleep(100);
                AskForPicture();
            }
            frames.Add($"{frame} ends");
        }, isHeld: true);
        Assert.Equal(Enumerable.Range(1, Frames.Last).SelectMany(static frame => (string[])[$"{frame} begins", $"{frame} ends"]), frames);
    }

    static void AskForPicture()
    {
        var held = new SDL_Event { window = new SDL_WindowEvent { type = SDL_EventType.SDL_EVENT_WINDOW_EXPOSED, data1 = 1 } };
        SDL_PushEvent(&held);
    }

    [Fact]
    public void Whose_picture_at_the_task_bar_is_damaged_plays_all_the_same()
    {
        var (folder, old, last) = (Directory.CreateTempSubdirectory("icon"), Templates.Root, 0);
        Directory.CreateDirectory(Path.Combine(folder.FullName, "Textures"));
        File.WriteAllText(Path.Combine(folder.FullName, "Textures", "icon.svg"), """<svg width="8" height="8"><path d=""");
        Templates.Root = folder.FullName;
        using (var window = new GameWindow("screen", new GameWindow.Size(540, 960)) { Icon = "Textures/icon" })
            Run(window, frame => last = frame);
        Templates.Root = old;
        folder.Delete(recursive: true);
        Assert.Equal(Frames.Last, last);
    }

    /// <param name="isHeld">Somebody holds the window's frame all the time.</param>
    static void Run(GameWindow window, Action<int> eachFrame, bool isHeld = false)
    {
        var back = new Node("back", Scene.Current.Root) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
        back.AddComponent<Image>().Fill = "#FF0000";
        var frames = back.AddComponent<Frames>();
        frames.Each = eachFrame;
        for (var asked = 0; isHeld && !frames.AreOver; asked++)
        {
            Assert.True(asked < 10_000);
            AskForPicture();
            Thread.Sleep(1);
        }
        window.Run();
    }
}

public class Frames : Component
{
    public const int Last = 25;

    int frame;

    public Action<int> Each = static _ => { };

    public bool AreOver => frame >= Last;

    protected override void OnUpdate()
    {
        Each(++frame);
        if (frame == Last)
            GameWindow.CloseAll();
    }
}
