using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Somebody who has never seen the game, and finds his way by tapping what is offered: he agrees, looks round the hall, takes the first card,
/// plays to the end and goes home.
/// </summary>
public sealed class Newcomer : Component
{
    /// <summary>How long he looks at a screen before he taps, and how often he tries again.</summary>
    const double Look = 1.2;

    /// <summary>What opens over the hall by itself, like a new level. It is no screen of the way, and he closes it.</summary>
    const string News = "news";

    /// <summary>Somebody wants to lead him, which he doesn't need.</summary>
    const string Guide = "guide";

    /// <summary>His game was over before he had come to the table.</summary>
    const string Missed = "missed";

    /// <summary>How long he takes to notice something.</summary>
    const float Glance = 0.1f;

    /// <summary>All screens of the way, in its order.</summary>
    public static IReadOnlyList<string> Way { get; } = ["consent", "hall", "stake", "matching", "table", "result", "home"];

    double seenAt;

    /// <summary>He has looked at a screen long enough for its entrance to be over. Named are the screens of the way, each once.</summary>
    public Listeners<string> onSeen { get; } = new();

    public List<string> Seen { get; } = [];

    public string Current { get; private set; } = "";

    public bool IsHomeAgain => Seen.Contains("home");

    /// <summary>The screen at which he stops and only looks.</summary>
    public string Goal { get; set; } = "home";

    public bool IsThere => Seen.Contains(Goal);

    /// <summary>The rules and the number of players, as the toggles of the choice are named.</summary>
    public string[] Wishes { get; set; } = ["player2", "toggleQuick"];

    protected override void OnStarted() => Every(0, Glance, LookRound);

    void LookRound()
    {
        if (IsThere)
            return;
        var screen = NameOfScreen();
        if (screen != Current)
            (Current, seenAt) = (screen, Clock.Time);
        if (screen == "table")
            Play();
        if (screen.Length == 0 || Clock.Time - seenAt < Look)
            return;
        seenAt = Clock.Time;
        if (screen is not (News or Guide or Missed) && !Seen.Contains(screen))
        {
            Seen.Add(screen);
            onSeen.Invoke(screen);
        }
        if (!IsThere)
            Go(screen);
    }

    string NameOfScreen()
    {
        if (Scene.Find("GameMain") == null || Scene.FindComponent<UIManager>() is not { } windows)
            return "";
        if (windows.ExistUI(UIDataMgr.UIPrivacyAsk))
            return "consent";
        if (windows.ExistUI(UIDataMgr.UIGuide) && Seen.Contains("result"))
            return Guide;
        if (Scene.FindComponent<UIDominoEndWin>() is { Node.ActiveInHierarchy: true })
            return "result";
        if (windows.ExistUI(UIDataMgr.UILudo))
            return LDGameManager.Inst.GameState == GameState.Playing ? "table" : "";
        // On a fast server and a slow machine. Then he looks for another one.
        if (windows.ExistUI(UIDataMgr.UIMatching))
            return windows.ExistUI(UIDataMgr.UIMsgBox) ? Missed : "matching";
        if (windows.ExistUI(UIDataMgr.UISelectLudoPublic))
            return "stake";
        if (windows.HasOpenedPopup)
            return News;
        if (windows.ExistUI(UIDataMgr.UIMain))
            return Seen.Contains("result") ? "home" : "hall";
        return "";
    }

    void Go(string screen)
    {
        switch (screen)
        {
            case "consent" or Missed:
                Tap("btn_ok");
                break;
            case "hall":
                Tap("m_2and4");
                break;
            case "stake":
                foreach (var wish in Wishes)
                    Tap(wish);
                Tap("Start");
                break;
            case "result":
                Tap("btn_home");
                break;
            case News or Guide:
                Keys.Press("Escape");
                break;
        }
    }

    static void Tap(string name)
    {
        if (Scene.Current.Root.All().FirstOrDefault(node => node.ActiveInHierarchy && node.Name == name) is { } node)
            Pointer.Tap(node);
    }

    /// <summary>Throws the dice, and takes the first move that is offered.</summary>
    internal static void Play()
    {
        if (DiceManager.Inst?.GetDice(0)?.GetComponentInChildren<Button>() is { Interactable: true } dice)
            Pointer.Tap(dice.Node);
        else if (Scene.Find("option0") is { } option)
            Pointer.Tap(option);
        else if (PieceManager.Inst?.All.FirstOrDefault(static piece => piece.Choice.IsTouchable) is { } piece)
            Pointer.Tap(piece.Picture);
    }
}
