using System.Globalization;
using System.Numerics;
using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>What a tap on a head does.</summary>
public enum HeadOpertationType
{
    None = 0,

    /// <summary>Opens the card of the player.</summary>
    ShowPlayerInfo = 2,

    /// <summary>The same for somebody whom the player can also take off a list.</summary>
    ShowPlayerInfo2 = 3,

    /// <summary>Only to look at him.</summary>
    ShowPlayerInfo3 = 4,
}

/// <summary>
/// The head of a player as it is shown everywhere: his face, his frame and, where the template says so, his level. The own head follows what
/// the player changes. It belongs to the template "Widgets/Head".
/// </summary>
public sealed class HeadInfo : Component
{
    static readonly string[] backs = ["head-saffron", "head-sky", "head-rose", "head-leaf", "head-plum", "head-coral", "head-lagoon"];

    /// <summary>Every server has the drawn faces in a folder of this name.</summary>
    const string Drawn = "/faces/";

    /// <summary>The drawn faces stand in the circle; photos fill it.</summary>
    static readonly (Vector2 From, Vector2 To) standing = (new(0.026f, -0.051f), new(0.974f, 0.897f)), filling = (Vector2.Zero, Vector2.One);

    [Bind("circle")] readonly Image back = null!;
    [Bind("circle/face")] readonly CircleImage face = null!;
    [Bind("frame")] readonly HeadFrameCtrl frame = null!;
    [Bind("level")] readonly Node level = null!;
    [Bind("level/text")] readonly Text levelText = null!;
    [Bind] bool showsLevel;
    [Bind] readonly HeadOpertationType clickHeadOperation;

    /// <summary>Whether a tap anywhere on the row does what one on the head does: where a row has no buttons.</summary>
    [Bind] readonly bool wholeRow;

    IPlayerInfo? player;
    Button? row;
    bool isOwn, isUnknown;
    int? triedFrame;

    public bool ShowsLevel { get => showsLevel; set => showsLevel = value; }

    public int PlayerId { get; private set; }

    public CircleImage Face => face;

    public HeadFrameCtrl Frame => frame;

    /// <summary>The colour behind a head; each player keeps his.</summary>
    public static string BackOf(int playerId) => backs[(uint)playerId % backs.Length];

    protected override void OnCreated()
    {
        if (clickHeadOperation == HeadOpertationType.None)
            return;
        ListenTo(Node);
    }

    Button ListenTo(Node node)
    {
        // Nothing of a head takes touches by itself, nor does a row.
        (node.GetComponent<Graphic>() ?? node.AddComponent<TouchArea>()).Touchable = true;
        var button = node.GetOrAddComponent<Button>();
        button.onClick.Add(OpenCard);
        return button;
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.expChanged, OnLevel);
        Hear(EventManager.Inst.headChanged, OnFace);
        Hear(EventManager.Inst.OrnamentsResponse, OnFrame);
        if (isOwn)
            ShowMe(triedFrame);
    }

    // Whose head

    /// <param name="player">Null for nobody.</param>
    /// <param name="isHidden">He doesn't want to be seen.</param>
    public void Show(IPlayerInfo? player, bool isHidden = false)
    {
        this.player = player;
        var id = player?.GetIdx() ?? 0;
        if (id != 0 && id == PlayerData.Inst.id && !isHidden)
        {
            ShowMe();
            return;
        }
        Begin(id, player?.GetFrameId() ?? 0, player?.GetLevel() ?? 0, isHidden && id != 0);
        if (isHidden)
            face.texture = AssetLoader.GetMysteryMan();
        else
            face.LoadHead(player?.GetGifInfo(), player?.GetHeadUrl(), () => Fit(player?.GetHeadUrl()));
    }

    /// <summary>The player at this computer.</summary>
    /// <param name="inFrame">What he could wear, in place of his own.</param>
    public void ShowMe(int? inFrame = null)
    {
        var own = PlayerData.Inst;
        player ??= own.m_playershowInfo;
        Begin(own.id, inFrame ?? own.faceId, own.level);
        (isOwn, triedFrame) = (true, inFrame);
        face.LoadMe(() => Fit(PlayerData.Inst.avatarUrl));
    }

    /// <summary>For records that tell no more of a player.</summary>
    /// <param name="moving">Where they know whether his face moves.</param>
    public void Show(int playerId, string? faceUrl, int frameId = 0, GifAtlasInfo? moving = null)
    {
        player = null;
        Begin(playerId, frameId, 0);
        face.LoadHead(moving, faceUrl, () => Fit(faceUrl));
    }

    void Begin(int id, int frameId, int playerLevel, bool isHidden = false)
    {
        (PlayerId, isOwn, isUnknown) = (id, false, isHidden);
        back.Fill = BackOf(id);
        Node.GetComponentInParent<PlayerRow>()?.BelongTo(id);
        Place(filling);
        frame.PlayFrame(frameId);
        level.SetActive(showsLevel && playerLevel > 0);
        levelText.Content = playerLevel.ToString(CultureInfo.InvariantCulture);
        // Rooms, the sides of a game and whoever isn't named have no card.
        if (clickHeadOperation != HeadOpertationType.None)
            GetComponent<Button>()?.Enabled = id > 0;
        if (wholeRow)
            (row ??= ListenTo(Node.Parent!)).Enabled = id > 0;
    }

    void Fit(string? url) => Place(url?.Contains(Drawn, StringComparison.Ordinal) == true ? standing : filling);

    void Place((Vector2 From, Vector2 To) place) => (face.Node.AnchorMin, face.Node.AnchorMax) = place;

    // What the player changes himself

    void OnLevel(int experience, int newLevel)
    {
        if (isOwn)
            levelText.Content = newLevel.ToString(CultureInfo.InvariantCulture);
    }

    void OnFace(Head head)
    {
        if (isOwn)
            face.LoadMe(() => Fit(PlayerData.Inst.avatarUrl));
    }

    void OnFrame(int operation, int id)
    {
        if (isOwn)
            frame.PlayFrame(triedFrame ?? PlayerData.Inst.faceId);
    }

    /// <summary>The hall knows more of him than the table or the road, from which his head may come.</summary>
    public void OpenCard()
    {
        if (isUnknown)
        {
            UIHelper.Toast("mysterious");
            return;
        }
        global::Game.GameHallMgr.Inst?.GameInfoMgr?.ShowPlayerInfo(new BasicPlayerInfoData
        {
            PlayerId = PlayerId,
            PlayerInfo = player,
            isShowDelete = clickHeadOperation == HeadOpertationType.ShowPlayerInfo2,
            isShowMute = clickHeadOperation != HeadOpertationType.ShowPlayerInfo3,
            isShowPrivate = clickHeadOperation != HeadOpertationType.ShowPlayerInfo3,
            PlayerInfoStyle = PlayerInfoStyle.Hall,
        }, update: true);
    }
}
