using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Vorna.Engine;

/// <summary>
/// The window on the desktop and the loop that runs the game in it. The game goes on 60 times a second, and only what has changed is drawn
/// and shown. While the window is minimised the game goes on too, for its player hears the others and is called when he is needed; drawing,
/// music and effects rest.
/// </summary>
public sealed unsafe class GameWindow : IDisposable
{
    public const float CanvasWidth = 1080, LowestCanvas = 1920, HighestCanvas = 2400;

    const int LowestWindow = 480, UsualHighest = 1280;

    const double FrameSeconds = 1.0 / 60, HiddenFrameSeconds = 1.0 / 20;

    /// <summary>Frames that lie farther apart than this have the computer's sleep between them.</summary>
    const double Sleep = 15;

    /// <summary>Nanoseconds in which both halves of a double click come.</summary>
    const ulong DoubleClick = 500_000_000;

    /// <summary>Without these there is a display, but no way to it.</summary>
    static readonly string[] windowLibraries = ["libX11.so.6", "libXext.so.6"];

    static readonly AppStatic<List<GameWindow>> open = new(static () => []);
    static readonly AppStatic<Wishes> wishes = new(static () => new Wishes());

    readonly SDL_Window* window;
    readonly Painter painter = new() { LetsComeLater = true };
    readonly Dictionary<SDL_SystemCursor, nint> cursors = [];
    readonly Stopwatch watch = Stopwatch.StartNew();
    SDL_SystemCursor cursor;
    SKSurface? surface;

    /// <summary>What is drawn for a screen with more or fewer colours than usual, as a remote one can have.</summary>
    SDL_Surface* converted;
    Surroundings? surroundings;
    (nint Pixels, int Width, int Height) seen;
    SKRectI area;
    bool isTyping, wasSeen, isResized, isHidden, isKeptAwake, isInFrame, ends;

    /// <summary>When the next frame is due, and when the last one began: in seconds of the watch, and by the calendar.</summary>
    double next, before, lastLook;
    DateTime date = DateTime.UtcNow;

    readonly TypedText typed = new();

    /// <summary>When the player has closed the window last, and it stayed open to ask him.</summary>
    ulong? closed;

    /// <param name="title">What the window's frame says.</param>
    /// <param name="size">In points of the desktop; without it the window takes a phone's shape on most of the screen's height.</param>
    public GameWindow(string title, Size? size = null)
    {
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0"u8);
        SDL_SetHint(SDL_HINT_KEYCODE_OPTIONS, "hide_numpad,french_numbers,latin_letters"u8);
        if (InputMethods.ShowWords())
            SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw Failure();
        var shape = size ?? UsualSize();
        window = SDL_CreateWindow(title, shape.Width, shape.Height, SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (window == null)
            throw Failure();
        DisplayErrors.Survive();
        open.Value.Add(this);
        SDL_AddEventWatch(&GoOnWhileHeld, 0);
        var lowest = (int)(LowestWindow * DesktopScale());
        SDL_SetWindowMinimumSize(window, lowest * 9 / 16, lowest);
        SDL_EnableScreenSaver();
        Clipboard.UseSystem(() => SDL_GetClipboardText() ?? "", text => SDL_SetClipboardText(text));
        // In the address of a file Windows reads other letters than plain ones wrongly.
        Desktop.Opener = static address => SDL_OpenURL(address.IsFile && OperatingSystem.IsWindows() ? address.LocalPath : address.AbsoluteUri);
        GivenFiles.Dialog = (kind, endings) => FileDialog.OpenAsync(window, kind, endings);
    }

    public readonly record struct Size(int Width, int Height);

    /// <summary>A copy of what is to be seen now; nothing without a window.</summary>
    public static Texture? Snapshot()
    {
        if (open.Value is not [.., { surface: { } shown }])
            return null;
        // The surface's own picture can be that of last time: it doesn't notice what several threads draw into its pixels.
        using var pixels = shown.PeekPixels();
        return new Texture(SKImage.FromPixelCopy(pixels), "window");
    }

    /// <summary>Frames that were drawn so far; a still screen draws none.</summary>
    public int DrawnFrames { get; private set; }

    static NoDisplayException Failure()
    {
        var hasDisplay = OperatingSystem.IsLinux() && new[] { "DISPLAY", "WAYLAND_DISPLAY" }.Any(static name => Environment.GetEnvironmentVariable(name) is { Length: > 0 });
        var missing = hasDisplay ? windowLibraries.Where(static library => !NativeLibrary.TryLoad(library, out _)).ToList() : [];
        return new NoDisplayException(SDL_GetError() ?? "the window system does not answer", missing);
    }

    static Size UsualSize()
    {
        SDL_Rect bounds;
        var room = SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &bounds) ? bounds.h : 1080;
        var height = Math.Clamp(room * 9 / 10, LowestWindow, (int)(UsualHighest * DesktopScale()));
        return new Size(height * 9 / 16, height);
    }

    /// <summary>How much larger than usual the player has everything drawn on his desktop.</summary>
    static float DesktopScale() => Math.Max(1, SDL_GetDisplayContentScale(SDL_GetPrimaryDisplay()));

    /// <summary>Whoever acts here does so in the program itself, and goes on when somebody turns to another window.</summary>
    public bool IsLeftAlone { get; set; }

    /// <summary>Path of the picture that stands for the program on the desktop.</summary>
    public string Icon { get; init; } = "";

    /// <summary>The colour into which the place fades beside the canvas, where the window has another shape.</summary>
    public SKColor Bars { get; init; } = SKColors.Black;

    /// <summary>The loop ends after it has drawn so many frames.</summary>
    public int? MostFrames { get; init; }

    /// <summary>Another picture stands for the program from now on; an empty path brings the usual one back.</summary>
    public static void ChangeIcon(string picture)
    {
        foreach (var window in open.Value)
            window.ShowIcon(picture.Length > 0 ? picture : window.Icon);
    }

    /// <summary>Asked when the player closes the window. True: there is something to be settled first, and <see cref="CloseAll"/> follows.</summary>
    public static Func<bool>? StaysOpen
    {
        get => wishes.Value.StaysOpen;
        set => wishes.Value.StaysOpen = value;
    }

    /// <summary>While the player looks at the window, the screen goes dark no sooner than he has left it.</summary>
    public static bool KeepsScreenOn
    {
        get => wishes.Value.KeepsScreenOn;
        set => wishes.Value.KeepsScreenOn = value;
    }

    /// <summary>The window is minimised.</summary>
    public static bool IsHidden => Mixer.IsUnseen;

    /// <summary>Tells why no window comes. Only Windows needs it: there a game has no console.</summary>
    public static void Complain(string title, string text)
    {
        if (OperatingSystem.IsWindows())
            SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);
    }

    /// <summary>Closes the window without a question.</summary>
    public static void CloseAll()
    {
        foreach (var window in open.Value)
            window.Close();
    }

    /// <summary>What the window's frame and the task bar say.</summary>
    public static void ChangeTitle(string title)
    {
        foreach (var window in open.Value)
            SDL_SetWindowTitle(window.window, title);
    }

    /// <summary>The desktop marks the windows that the player doesn't look at, until he does.</summary>
    public static void AskForLook()
    {
        foreach (var window in open.Value)
            if (!SDL_GetWindowFlags(window.window).HasFlag(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS))
                SDL_FlashWindow(window.window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
    }

    /// <summary>The window lies over all others, also when it was minimised.</summary>
    public static void ComeToFront()
    {
        SDL_SetHint(SDL_HINT_FORCE_RAISEWINDOW, "1"u8);
        foreach (var window in open.Value)
        {
            if (SDL_GetWindowFlags(window.window).HasFlag(SDL_WindowFlags.SDL_WINDOW_MINIMIZED))
                SDL_RestoreWindow(window.window);
            SDL_RaiseWindow(window.window);
        }
    }

    void ShowIcon(string path)
    {
        const int Side = 128;
        if (Pictures.Find(path) is not { } picture)
            return;
        using var pixels = new SKBitmap(new SKImageInfo(Side, Side, SKColorType.Bgra8888, SKAlphaType.Premul));
        pixels.Erase(SKColors.Transparent);
        using (var canvas = new SKCanvas(pixels))
            picture.Texture.Draw(canvas, picture.Area, SKRect.Create(Side, Side));
        var icon = SDL_CreateSurfaceFrom(Side, Side, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, pixels.GetPixels(), pixels.RowBytes);
        SDL_SetWindowIcon(window, icon);
        SDL_DestroySurface(icon);
    }

    /// <summary>Runs the game until the window is closed.</summary>
    public void Run()
    {
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, CloseOn);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, CloseOn);
        using var closeConsole = PosixSignalRegistration.Create(PosixSignal.SIGHUP, CloseOn);
        (before, date) = (watch.Elapsed.TotalSeconds, DateTime.UtcNow);
        while (!ends)
        {
            WaitForEvents(next - watch.Elapsed.TotalSeconds);
            GoOn();
        }
        Scene.Current.Quit();
    }

    /// <summary>The next frame, if it is due. What Windows does for one, such as opening a page, can ask for another within it.</summary>
    void GoOn()
    {
        var now = watch.Elapsed.TotalSeconds;
        if (now < next || isInFrame)
            return;
        isInFrame = true;
        try
        {
            RunFrame(now);
        }
        finally
        {
            isInFrame = false;
        }
    }

    void RunFrame(double now)
    {
        var scene = Scene.Current;
        var passed = DateTime.UtcNow - date;
        if (passed.TotalSeconds > Sleep)
            WakeUp(scene, now - before, passed.TotalSeconds);
        (before, date) = (now, DateTime.UtcNow);

        // After a long frame the loop goes on from now and does not hurry after the lost ones.
        var length = isHidden ? HiddenFrameSeconds : FrameSeconds;
        next = Math.Max(next + length, now - length);
        if (isHidden)
        {
            scene.RunFrame();
            return;
        }
        FitCanvas();
        scene.RunFrame();
        // A field that can't say where its caret stands is no reason to end the game.
        Guard.Run("caret", static window => window.FollowTyping(), this);
        FollowPointer();
        FollowScreen();
        Draw();
        if (surroundings != null)
            Show(surroundings.Follow(Clock.RealTime), default);

        if (!wasSeen && DrawnFrames > 0)
            Complete();
        ends |= DrawnFrames >= MostFrames;
        SpareTime.Use(TimeSpan.FromSeconds(next - watch.Elapsed.TotalSeconds));
    }

    /// <summary>While somebody holds the window's frame, to move it or to give it another size, Windows keeps the loop waiting and only asks for the picture.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool GoOnWhileHeld(nint owner, SDL_Event* e)
    {
        const int held = 1;
        switch (e->Type)
        {
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                // Back in its former size the window can have new pixels in the place of the old ones.
                foreach (var window in open.Value)
                    window.seen = default;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED when e->window.data1 == held:
                foreach (var window in open.Value)
                    Guard.Run("frame of a held window", static window => window.GoOn(), window);
                break;
        }
        return true;
    }

    /// <summary>The computer has slept: the game hears of a pause as if it had been told in time.</summary>
    /// <param name="counted">Seconds of it that the clock has counted; not every system's does.</param>
    static void WakeUp(Scene scene, double counted, double passed)
    {
        Clock.Advance(-counted);
        scene.SetPaused(true);
        Clock.Advance(passed);
        scene.SetPaused(false);
    }

    void Hide(bool hidden)
    {
        if (isHidden == hidden)
            return;
        isHidden = Mixer.IsUnseen = hidden;
        painter.Invalidate();
        FollowScreen();
        if (hidden)
            Pointer.Cancel();
    }

    void FollowScreen()
    {
        var wanted = KeepsScreenOn && !isHidden;
        if (isKeptAwake == wanted)
            return;
        isKeptAwake = wanted;
        _ = wanted ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    }

    /// <summary>What can wait until the window is seen.</summary>
    void Complete()
    {
        wasSeen = true;
        if (MostFrames != null)
            Console.WriteLine(FormattableString.Invariant($"first frame after {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.00} s"));
        Mixer.Open();
        Guard.Run("icon", static window => window.ShowIcon(window.Icon), this);
    }

    /// <summary>Ends the loop after the current frame.</summary>
    public void Close() => ends = true;

    /// <summary>Ctrl+C and the like close the window in good order, and without a question; so does whoever closes the console from which the game was started.</summary>
    void CloseOn(PosixSignalContext signal)
    {
        signal.Cancel = true;
        var quit = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_QUIT };
        SDL_PushEvent(&quit);
        // Once this returns Windows ends the program, and nothing would be put away.
        if (OperatingSystem.IsWindows() && signal.Signal != PosixSignal.SIGINT)
            Thread.Sleep(Timeout.Infinite);
    }

    // Drawing

    void FitCanvas()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        (area, var canvasHeight) = Fit(width, height);
        Scene.Current.Root.SizeDelta = new Vector2(CanvasWidth, canvasHeight);
        Pointer.Screen = (area.Width / CanvasWidth, new Vector2(area.Left, area.Top));
    }

    /// <summary>
    /// Where the canvas lies in a window, and how high it is. It ends with a pixel on each side: what covers only a part of the last one would let
    /// shine through there what lies beneath.
    /// </summary>
    public static (SKRectI Area, float CanvasHeight) Fit(int width, int height)
    {
        var shownWidth = Math.Max(1, Math.Min(width, (int)(CanvasWidth * height / LowestCanvas + 0.01f)));
        var scale = shownWidth / CanvasWidth;
        var shownHeight = Math.Max(1, Math.Min(height, (int)(HighestCanvas * scale + 0.01f)));
        return (SKRectI.Create((width - shownWidth) / 2, (height - shownHeight) / 2, shownWidth, shownHeight), shownHeight / scale);
    }

    void Draw()
    {
        var pixels = SDL_GetWindowSurface(window);
        if (pixels == null)
            return;
        if (surface == null || seen != (pixels->pixels, pixels->w, pixels->h))
            TakeSurface(pixels);
        if (!painter.HasChanges)
            return;

        var changed = painter.Draw(surface!.Canvas, Scene.Current.Root, Pointer.Screen.Scale);
        if (changed.Count == 0)
            return;
        DrawnFrames++;
        if (isResized)
            Show([new SKRectI(0, 0, pixels->w, pixels->h)], default);
        else
            Show(changed, area.Location);
        isResized = false;
    }

    void Show(IReadOnlyList<SKRectI> changed, SKPointI offset)
    {
        if (changed.Count == 0)
            return;
        var parts = stackalloc SDL_Rect[changed.Count];
        for (var i = 0; i < changed.Count; i++)
            parts[i] = new SDL_Rect { x = offset.X + changed[i].Left, y = offset.Y + changed[i].Top, w = changed[i].Width, h = changed[i].Height };
        for (var i = 0; converted != null && i < changed.Count; i++)
            SDL_BlitSurface(converted, &parts[i], SDL_GetWindowSurface(window), &parts[i]);
        SDL_UpdateWindowSurfaceRects(window, parts, changed.Count);
    }

    /// <summary>After every change of size the window has new pixels.</summary>
    void TakeSurface(SDL_Surface* pixels)
    {
        surface?.Dispose();
        seen = (pixels->pixels, pixels->w, pixels->h);
        SDL_ClearSurface(pixels, Bars.Red / 255f, Bars.Green / 255f, Bars.Blue / 255f, 1);
        // While somebody pulls at the window, it would flash at each step.
        isResized = wasSeen;
        if (!wasSeen)
            SDL_UpdateWindowSurface(window);
        surroundings?.Dispose();
        SDL_DestroySurface(converted);
        converted = null;
        if (TypeOf(pixels) == null)
        {
            pixels = converted = SDL_CreateSurface(pixels->w, pixels->h, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
            SDL_ClearSurface(pixels, Bars.Red / 255f, Bars.Green / 255f, Bars.Blue / 255f, 1);
        }
        var type = TypeOf(pixels)!.Value;
        surroundings = area.Size == new SKSizeI(pixels->w, pixels->h) ? null
            : new Surroundings(new SKPixmap(new SKImageInfo(pixels->w, pixels->h, type, SKAlphaType.Opaque), pixels->pixels, pixels->pitch), area, Bars);
        surface = SKSurface.Create(new SKImageInfo(area.Width, area.Height, type, SKAlphaType.Opaque),
            pixels->pixels + area.Top * pixels->pitch + area.Left * 4, pixels->pitch);
        painter.Invalidate();
    }

    /// <summary>Null for pixels that can't be drawn in.</summary>
    static SKColorType? TypeOf(SDL_Surface* pixels) => pixels->format switch
    {
        SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888 => SKColorType.Bgra8888,
        SDL_PixelFormat.SDL_PIXELFORMAT_XBGR8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888 => SKColorType.Rgba8888,
        _ => null,
    };

    // Events

    void WaitForEvents(double seconds)
    {
        SDL_Event e;
        var any = SDL_PollEvent(&e);
        Pointer.WaitingSince = any ? lastLook : null;
        if (!any && seconds >= 0.001)
            any = SDL_WaitEventTimeout(&e, (int)(seconds * 1000));
        else if (!any && seconds > 0)
            SDL_DelayNS((ulong)(seconds * 1e9));
        while (any)
        {
            var begin = Clock.RealTime;
            Take(e);
            any = SDL_PollEvent(&e);
            Pointer.WaitingSince ??= begin;
        }
        typed.Wait();
        Pointer.WaitingSince = null;
        lastLook = Clock.RealTime;
    }

    void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                ends = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                AskToClose(e.window.timestamp);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                Hide(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                Hide(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                SDL_UpdateWindowSurface(window);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                Scene.Current.SetFocused(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST when !IsLeftAlone:
                Scene.Current.SetFocused(false);
                Pointer.Cancel();
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED or SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED when !e.adevice.recording:
                Mixer.NoteDevices();
                break;

            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Pointer.Move(FromWindow(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT && !Pointer.IsEcho:
                Pointer.Down(FromWindow(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                Pointer.Up(FromWindow(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Pointer.Wheel(FromWindow(e.wheel.mouse_x, e.wheel.mouse_y), new Vector2(e.wheel.x, e.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                Pointer.Down(FromFinger(e.tfinger), FingerOf(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                Pointer.Move(FromFinger(e.tfinger), FingerOf(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                Pointer.Up(FromFinger(e.tfinger), FingerOf(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                Pointer.Cancel();
                break;

            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                var held = e.key.mod;
                var hasAlt = (held & (SDL_Keymod.SDL_KMOD_ALT | SDL_Keymod.SDL_KMOD_MODE)) != 0;
                // Where letters are written with the right Alt key, Windows tells of it as of both together.
                var isCommand = (held & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0 && !hasAlt;
                typed.Press();
                Keys.Press(new KeyPress(SDL_GetKeyName(e.key.key) ?? "", isCommand, (held & SDL_Keymod.SDL_KMOD_SHIFT) != 0, hasAlt, e.key.repeat));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                typed.Type(e.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                typed.Compose(e.edit.GetText() ?? "");
                break;

            case SDL_EventType.SDL_EVENT_DROP_FILE:
                GivenFiles.Dropped.Invoke(e.drop.GetData() ?? "");
                break;
        }
    }

    /// <summary>From the task bar a minimised window can be closed too; its question has to be seen. Whoever closes the window over it means it, but a double click is one wish.</summary>
    void AskToClose(ulong time)
    {
        if (time - closed < DoubleClick)
            return;
        closed = time;
        ends = StaysOpen?.Invoke() != true;
        if (!ends && isHidden)
            SDL_RestoreWindow(window);
    }

    // A finger never has the number of the mouse.
    static int FingerOf(in SDL_TouchFingerEvent finger) => (int)((ulong)finger.fingerID % int.MaxValue) + 1;

    Vector2 FromFinger(in SDL_TouchFingerEvent finger)
    {
        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        return FromWindow(finger.x * width, finger.y * height);
    }

    Vector2 FromWindow(float x, float y)
    {
        var density = SDL_GetWindowPixelDensity(window);
        var (scale, offset) = Pointer.Screen;
        var canvas = Scene.Current.Root.Size;
        return new Vector2((x * density - offset.X) / scale - canvas.X / 2, canvas.Y / 2 - (y * density - offset.Y) / scale);
    }

    /// <summary>Input methods work only while something is edited, and open beside the caret.</summary>
    void FollowTyping()
    {
        var target = Keys.Target;
        if (Keys.HasLeftWord)
            SDL_ClearComposition(window);
        Keys.HasLeftWord = false;
        if (target != null != isTyping)
        {
            isTyping = target != null;
            _ = isTyping ? SDL_StartTextInput(window) : SDL_StopTextInput(window);
        }
        if (target == null)
            return;
        var density = SDL_GetWindowPixelDensity(window);
        var (scale, offset) = Pointer.Screen;
        var caret = target.CaretPlace;
        var canvas = Scene.Current.Root.Size;
        var place = new SDL_Rect
        {
            x = (int)((offset.X + (caret.X + canvas.X / 2) * scale) / density),
            y = (int)((offset.Y + (canvas.Y / 2 - caret.Max.Y) * scale) / density),
            w = 1,
            h = (int)(caret.Height * scale / density),
        };
        SDL_SetTextInputArea(window, &place, 0);
    }

    /// <summary>A hand over what can be pressed, a beam over what can be typed in.</summary>
    void FollowPointer()
    {
        var over = Pointer.HandlerOf<IPointerDown>(Pointer.Over);
        var wanted = over?.GetComponent<Selectable>() switch
        {
            { CanUse: false } or null => SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT,
            InputField => SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT,
            _ => SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER,
        };
        if (wanted == cursor)
            return;
        cursor = wanted;
        if (!cursors.TryGetValue(wanted, out var shape))
            cursors[wanted] = shape = (nint)SDL_CreateSystemCursor(wanted);
        SDL_SetCursor((SDL_Cursor*)shape);
    }

    public void Dispose()
    {
        open.Value.Remove(this);
        SDL_RemoveEventWatch(&GoOnWhileHeld, 0);
        Mixer.Close();
        surface?.Dispose();
        surroundings?.Dispose();
        SDL_DestroySurface(converted);
        Clipboard.UseSystem(null, null);
        (Desktop.Opener, GivenFiles.Dialog) = (null, null);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    sealed class Wishes
    {
        public Func<bool>? StaysOpen;
        public bool KeepsScreenOn;
    }
}
