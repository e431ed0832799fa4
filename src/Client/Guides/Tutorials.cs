namespace Vorna;

public enum TutorialEnum
{
    None = 0,
    League = 1,
    OpenPhoto = 2,
    MemberCulb = 3,
    OpenBag = 4,
    SendGift = 5,
    Bag = 6,
    SendGift2 = 7,
    ChatInputText = 8,
    ChatRecreationDrag = 9,
    ChatSixDrag = 10,
    ChatEightDrag = 11,
    ChatWaterfallUp = 12,
    ChatWaterfallDown = 13,
    ChatBingoLottery = 14,
    PlayerInfoVersionUpdate = 15,
    SlotMachine = 16,
    Gambling = 17,
    BlockElimination = 18,
    SyntheticFruits = 19,
    RoomMessageChannel = 20,

    /// <summary>The practice round of bingo.</summary>
    FirstBingo = 98,

    /// <summary>The scripted first game, which has a window of its own.</summary>
    FirstGame = 99,

    // One new thing each, in the hall and on its pages
    HintPlay = 100,
    HintShop = 101,
    HintOwnRoom = 102,
    HintGank = 104,
    HintGankStake = 105,
    HintMiniGames = 106,
    HintEvents = 107,
    HintRooms = 108,
    HintFriends = 109,

    NewTravel = 20001,
    EnergyShow = 20101,
    ShieldShow = 20201,
    TravelSteal = 20301,
    TravelAttack = 20401,
    TravelUpgradeCar = 20501,
    TravelAttackSecond = 20601,
    TravelLongPress = 20701,
}

[Flags]
public enum TutorialMask
{
    None = 0,

    /// <summary>Only the highlighted controls take taps.</summary>
    Raycast = 1,

    /// <summary>Everything else is dark.</summary>
    Mask = 2,
}

/// <summary>Which text bubble a step uses.</summary>
public enum TutorialType
{
    None = 0,
    Normal = 1,
    Vorna = 2,
    Vorna2 = 3,
    Vorna3 = 4,
}

public sealed class TutorialConfig
{
    public int ID;

    /// <summary>Another tutorial that must be over before this one can begin.</summary>
    public TutorialEnum PreTutoiral;

    public List<int> Steps = [];

    /// <summary>When a setting of this name exists, with the player's id in it, the tutorial counts as over.</summary>
    public string PlayerPreKey = "";

    public string Note = "";
    public bool IsTravel;
}

/// <summary>A step highlights controls, points at the first of them, says something, and waits.</summary>
public sealed class TutorialStepConfig
{
    public int Id;
    public bool Record;
    public bool CheckPop;
    public bool IsSkipHide;

    /// <summary>Shows another step instead: the first of <see cref="Cases"/> whose controls are all visible.</summary>
    public bool Switch;

    public TutorialMask Mask = TutorialMask.Raycast | TutorialMask.Mask;
    public List<string> HighLightObject = [];
    public List<TutorialsCase> Cases = [];
    public TutorialType Type = TutorialType.Normal;
    public float[] TextPos = [0, 0, 0];
    public bool FingerAcitve = true;
    public float[] FingerOffsetPos = [0, 0, 0];
    public bool FingerMirror;
    public bool FlipY;
    public float[] FingerAngel = [0, 0, 0];

    /// <summary>What it waits for: "Click", "Next", "SoundEnd", a number of seconds, or the path of a control that has to appear.</summary>
    public string? NextCondition;

    public bool GlobalClick;
    public bool OverrideClick;
    public bool KeepClick;
    public bool ClickContinueTip;
    public string? Event;
    public string? EventParams;
    public string? TriggerNextEvent;
    public string? Note;
}

public sealed class TutorialsCase
{
    public List<string> HighLightObject = [];
    public int OverrideId;
}

public sealed class TutorialConfigs
{
    public List<TutorialConfig> Values = [];
}

public sealed class TutorialStepConfigs
{
    public List<TutorialStepConfig> Values = [];
}

public sealed class TutorialConfigManager : SingletonTemplate<TutorialConfigManager>
{
    const string ResoucePath = "Configs/TutorialConfigs";

    readonly Dictionary<string, TutorialConfig> MapFields = [];

    protected override void Init()
    {
        foreach (var tutorial in AssetLoader.LoadNative<TutorialConfigs>(ResoucePath)?.Values ?? [])
            MapFields[$"{tutorial.ID}"] = tutorial;
    }

    public TutorialConfig? GetItem(string key) => MapFields.GetValueOrDefault(key);
}

/// <summary>The steps of each tutorial, read when it first runs.</summary>
public sealed class TutorialStepConfigManager : SingletonTemplate<TutorialStepConfigManager>
{
    const string ResoucePath = "Configs/TutorialStepConfigs";

    /// <summary>Hints have one step each, and stand together.</summary>
    const int FirstHint = 100, LastHint = 199;

    readonly Dictionary<string, Dictionary<string, TutorialStepConfig>> Fields = [];

    public TutorialStepConfig? GetItem(int tutorialId, string key)
    {
        var file = tutorialId is >= FirstHint and <= LastHint ? "Hints" : $"{tutorialId}";
        if (!Fields.TryGetValue(file, out var steps))
        {
            if (AssetLoader.LoadNative<TutorialStepConfigs>($"{ResoucePath}{file}") is not { } read)
                return null;
            Fields[file] = steps = [];
            foreach (var step in read.Values)
                steps[$"{step.Id}"] = step;
        }
        return steps.GetValueOrDefault(key);
    }
}
