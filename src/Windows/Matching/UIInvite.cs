using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>Somebody invites the player to a game. He has a quarter of a minute to think about it.</summary>
public sealed class UIInvite : PopupUIBase, IOpensWith<InviteData>
{
    public const float Patience = 15;
    const float Height = 810, HeightWithRules = 866;
    const int ClassicTeam = 1, NewTeam = 2;

    [Bind("Panel/head")] readonly HeadInfo head = null!;
    [Bind("Panel/ring")] readonly CountdownRing ring = null!;
    [Bind("Panel/seconds/text")] readonly Text seconds = null!;
    [Bind("Panel/NameGroup/ProName")] readonly PlayerName who = null!;
    [Bind("Panel/NameGroup/flag")] readonly Image flag = null!;
    [Bind("Panel/Des")] readonly Text des = null!;
    [Bind("Panel/kinds/private")] readonly Node isPrivate = null!;
    [Bind("Panel/kinds/team")] readonly Node isTeam = null!;
    [Bind("Panel/kinds/race")] readonly Node isRace = null!;
    [Bind("race/boat")] readonly Node boat = null!;
    [Bind("Panel/kinds/vip")] readonly Node isVip = null!;
    [Bind("Panel/kinds/rules/text")] readonly Text rules = null!;
    [Bind("Panel/kinds/pay")] readonly Node pay = null!;
    [Bind("Panel/kinds/pay/text")] readonly Text payText = null!;
    [Bind("Panel/allowed")] readonly Node allowed = null!;
    [Bind("Panel/allowed/block")] readonly HostedRule blockades = null!;
    [Bind("Panel/allowed/undo")] readonly HostedRule undo = null!;
    [Bind("Panel/buttons/yes")] readonly Button yes = null!;

    /// <summary>Who has asked while another invitation was open.</summary>
    readonly Queue<InviteData> waiting = [];

    InviteData? m_data;
    double m_time;
    bool _canCountDown;

    protected override void InitComponent() => Bind(yes, OnYesDown);

    public void Display(InviteData data)
    {
        if (_canCountDown && (m_data?.roomID, m_data?.teamID) != (data.roomID, data.teamID))
            waiting.Enqueue(data);
        else
            SetInfo(data);
    }

    void SetInfo(InviteData data)
    {
        m_data = data;
        IPlayerInfo? host = data.inviteType is InviteType.TEAM or InviteType.NewTeam ? data.teamPlayerInfo : data.playerInfo;
        if (host == null)
            return;
        head.Show(host);
        who.Show(host);
        var country = PlayerData.Inst.GetCountryData(host.GetCountry(), host.GetCountry());
        flag.Node.SetActive(country != null);
        AssetLoader.GetCountryPic(country?.flagUrl, flag);
        des.Key = data.inviteType switch
        {
            InviteType.NORMAL => "invites_private",
            InviteType.VIP => "invites_vip",
            _ => "invites_team",
        };
        isPrivate.SetActive(data.inviteType == InviteType.NORMAL);
        isVip.SetActive(data.inviteType == InviteType.VIP);
        isTeam.SetActive(data.inviteType == InviteType.TEAM);
        isRace.SetActive(data.inviteType == InviteType.NewTeam);
        if (isRace.ActiveSelf)
            ModeMarks.ShowPicture(boat, MatchLogic.Inst.newTeamConfigData.GetInViteUrl());
        rules.Content = data.gameID == GameID.BINGO ? LocalizationManager.GetLocalizationData("bingo_name") : GameData.Inst.GameTypeToStr(data.gameType);
        pay.SetActive(data.gamePay > 0);
        payText.Content = Util.ToKMString(data.gamePay);
        ShowRules(data);
        (m_time, _canCountDown) = (Patience, true);
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.invitation);
    }

    /// <summary>Whoever hosts a table says what holds there.</summary>
    void ShowRules(InviteData data)
    {
        allowed.SetActive(data.inviteType == InviteType.VIP && data.gameID != GameID.BINGO);
        blockades.Show(data.block);
        undo.Show(data.undo);
        m_panel.SizeDelta = m_panel.SizeDelta with { Y = allowed.ActiveSelf ? HeightWithRules : Height };
    }

    protected override void OnUpdate()
    {
        if (!_canCountDown)
            return;
        if (m_time <= 0)
        {
            OnCloseBtnDown();
            return;
        }
        ring.Amount = (float)(m_time / Patience);
        seconds.Content = Math.Ceiling(m_time).ToString(CultureInfo.InvariantCulture);
        m_time -= Clock.UnscaledFrameTime;
    }

    /// <summary>A page, or somebody's answer, has taken its place: whoever asks next isn't kept waiting by who is no longer seen.</summary>
    protected override void RemoveEvents()
    {
        _canCountDown = false;
        waiting.Clear();
    }

    /// <summary>The next one is heard before the window goes.</summary>
    protected override void OnCloseBtnDown()
    {
        if (!waiting.TryDequeue(out var next))
        {
            Leave();
            return;
        }
        SetInfo(next);
        Surprise.Note(Node, isOther: true);
    }

    void Leave()
    {
        _canCountDown = false;
        waiting.Clear();
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIInvite);
    }

    void OnYesDown()
    {
        if (m_data is not { } data || !MatchLogic.IsHallThere())
            return;
        if (GameData.Inst.EnterWatch)
        {
            GameData.Inst.EnterWatch = false;
            UIManager.Inst.HideBigLoading();
            GameNet.Inst.DisConnect(1);
        }
        var events = EventManager.Inst;
        events.RoomMinifyCool.Invoke();
        events.OnInviteSureDown.Invoke();
        events.OnHasInviteCanNotClick.Invoke();
        Accept(data);
        // For bingo he chooses his cards first, on the page that is there already.
        if (data is not { inviteType: InviteType.VIP, gameID: GameID.BINGO })
            UIManager.Inst.ShowUIForms(UIDataMgr.UITopestCollider);
        data.confrim?.Invoke();
        Leave();
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIPrivilege);
        ChatRoom.RoomBreak.Inst.Follow();
    }

    static void Accept(InviteData data)
    {
        switch (data.inviteType)
        {
            case InviteType.TEAM or InviteType.NewTeam:
                MatchLogic.Inst.JoinTeam(PlayerData.Inst.id, data.teamID, data.gameType, data.inviteType == InviteType.NewTeam ? NewTeam : ClassicTeam);
                break;
            case InviteType.VIP when data.gameID != GameID.BINGO:
                HallManager.Inst.JoinVipRoomByRoomId(false, data.roomID, data.gamePay);
                break;
            case InviteType.VIP:
                UIManager.Inst.ShowUIForms(UIDataMgr.UIVipBingoJoinRoom, (data.roomID, data.degree, true));
                break;
            default:
                HallNet.Inst.OnJoinGameRequest(data.roomID);
                break;
        }
    }
}
