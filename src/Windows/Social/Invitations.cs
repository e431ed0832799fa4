using System.Globalization;
using System.Numerics;
using ChatRoom;
using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Whoever sits in a chat room leaves it for a game, if he wants to, and is back afterwards.</summary>
static class WayToGame
{
    public static void Go(Action play)
    {
        if (!RoomLogic.Inst.LogicData.roomLogined.Value)
        {
            play();
            return;
        }
        UIManager.Inst.ShowUISpecifySelect(SelectType.NORMAL, ReturnType.Close, "crmsgbox1", () =>
        {
            RoomBreak.Inst.Follow();
            play();
        }, null, "leave", "cancel", "gotit");
    }
}

/// <summary>What one can play with the partner of a conversation.</summary>
public sealed class UIPCInviteView : Component
{
    [Bind] readonly Text title = null!;
    [Bind] readonly Button private_ludo = null!;
    [Bind] readonly Button vip_ludo = null!;
    [Bind] readonly Button team_ludo = null!;
    [Bind] readonly Button vip_bingo = null!;
    [Bind] readonly Button inviteViewCloseBtn = null!;

    int m_inviteIdx;

    protected override void OnCreated()
    {
        private_ludo.onClick.Add(() => JumpGame(InviteGameType.private_ludo));
        team_ludo.onClick.Add(() => JumpGame(InviteGameType.team_ludo));
        vip_ludo.onClick.Add(() => JumpGame(InviteGameType.vip_ludo));
        vip_bingo.onClick.Add(() => JumpGame(InviteGameType.vip_bingo));
        inviteViewCloseBtn.onClick.Add(OnCloseView);
    }

    public void ReverseScaleInviteView(int id, string name)
    {
        m_inviteIdx = id;
        WindowMotion.Show(Node, !WindowMotion.IsShown(Node), Node);
        title.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("play_with"), name);
    }

    public void OnCloseView() => WindowMotion.Show(Node, false);

    /// <summary>False when it isn't open.</summary>
    public bool TryClose()
    {
        if (!WindowMotion.IsShown(Node))
            return false;
        OnCloseView();
        return true;
    }

    void JumpGame(InviteGameType type)
    {
        var isVip = type is InviteGameType.vip_ludo or InviteGameType.vip_bingo;
        if (!isVip || HostedRight.Check())
            WayToGame.Go(() =>
            {
                // When he is back it would lie over the invitation, and over what his friend has said to it.
                OnCloseView();
                ChatMsgManager.Inst.JumpGame(type, m_inviteIdx);
            });
    }
}

/// <summary>Asks how to play with a friend: side by side, or at a private table.</summary>
public sealed class UIInviteGame : PopupUIBase, IOpensWith<PlayerShowInfo?>
{
    [Bind("Panel/plate/Title")] readonly Text title = null!;
    [Bind] readonly Button m_teamUpButton = null!;
    [Bind] readonly Button m_privateButton = null!;

    PlayerShowInfo? m_mePlayerShowInfo;

    protected override void InitComponent()
    {
        AddClick(m_teamUpButton, () => Invite(InviteGameType.team_ludo));
        AddClick(m_privateButton, () => Invite(InviteGameType.private_ludo));
    }

    public void Display(PlayerShowInfo? arg)
    {
        m_mePlayerShowInfo = arg;
        title.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("play_with"), KestroHelper.OptimizeName(m_mePlayerShowInfo?.nikeName ?? "", 14, true));
    }

    void Invite(InviteGameType game)
    {
        if (m_mePlayerShowInfo is not { } friend)
            return;
        // He may still stay where he is, and then nobody is invited.
        WayToGame.Go(() =>
        {
            HallData.Inst.lastPrivateChatPlayer = GameData.Inst.ConvertHallPlayerToMessagePlayer(friend);
            ChatMsgManager.Inst.JumpGame(game, friend.Idx);
        });
        DestroyUIForm();
    }
}

/// <summary>What is played for what, and by which rules.</summary>
public sealed class InviteItemGrid : Component
{
    [Bind] readonly Node bets = null!;
    [Bind("bets/text")] readonly Text txtBet = null!;
    [Bind] readonly Text txtMode = null!;
    [Bind] readonly Node goExtraLudo = null!;
    [Bind("goExtraLudo/undo")] readonly Image undo = null!;
    [Bind("goExtraLudo/blockades")] readonly Image blockades = null!;

    public void SetGroups(long gameID, string mode, long stake, bool isBetsOn, string? exterInfo)
    {
        bets.SetActive(isBetsOn);
        txtBet.Content = KestroHelper.ShortSum(stake);
        var isLudo = gameID == (long)GameID.LUDO;
        txtMode.Content = isLudo ? mode : "";
        var rules = (exterInfo ?? "").Split('|');
        goExtraLudo.SetActive(isLudo && rules.Length == 2);
        if (!goExtraLudo.ActiveSelf)
            return;
        undo.Sprite = Mark(rules[0]);
        blockades.Sprite = Mark(rules[1]);
    }

    static Sprite? Mark(string isOff) => Pictures.Load(isOff == "1" ? "Textures/Icons/x-bold" : "Textures/Icons/check-bold");
}

/// <summary>An invitation to a table, with the way there as long as it is fresh.</summary>
public sealed class UIPrivateSessionInviteItem : UIPrivateSessionItem
{
    const int Lifetime = 7200;
    const float TimeBetween = 3;
    const int PrivateTable = 1, VipTable = 4, Team = 5;

    static readonly Vector2 size = new(640, 276);

    [Bind] readonly Text m_gameName = null!;
    [Bind] readonly InviteItemGrid m_infoGrid = null!;
    [Bind] readonly Node pieces = null!;
    [Bind] readonly Node balls = null!;
    [Bind] readonly Node boat = null!;
    [Bind] readonly Button sureBtn = null!;
    [Bind] readonly Node state = null!;
    [Bind("state/msgInfo")] readonly Text msgInfo = null!;

    MessageContent_Invite invitation = new();
    string teamCode = "";
    bool m_isPublicInviteDown;

    static ChatMessageType TypeOf(ChatMsgRecord message) => (ChatMessageType)int.Parse(message.type, CultureInfo.InvariantCulture);

    protected override void OnCreated()
    {
        base.OnCreated();
        sureBtn.onClick.Add(Join);
        Hear(EventManager.Inst.OnInviteSureDown, OnInviteDown);
    }

    void OnInviteDown()
    {
        m_isPublicInviteDown = true;
        After(TimeBetween, () => m_isPublicInviteDown = false);
    }

    protected override Vector2 Draw(IPrivateMessage? message)
    {
        m_isPublicInviteDown = false;
        Read();
        var isOfRace = bodyContent is MessageContent_Team { teamType: (int)TeamType.New };
        var isBingo = TypeOf(msgModel) == ChatMessageType.BINGO_VIP;
        m_gameName.Content = invitation.isPrivate switch
        {
            _ when isBingo => LocalizationManager.GetLocalizationData("invite_vip_bingo"),
            VipTable => LocalizationManager.GetLocalizationData("invite_vip_table"),
            Team => LocalizationManager.GetLocalizationData(isOfRace ? "race_teams" : "invite_team_up"),
            _ => LocalizationManager.GetLocalizationData("invite_private_table"),
        };
        pieces.SetActive(!isOfRace && !isBingo);
        balls.SetActive(isBingo);
        boat.SetActive(isOfRace);
        if (isOfRace)
            ModeMarks.ShowPicture(boat, MatchLogic.Inst.newTeamConfigData.GetPrivateInViteUrl());
        m_infoGrid.SetGroups(invitation.gameId, GameData.Inst.GameTypeToStr((GameType)invitation.gameType), invitation.gamePay, invitation.gamePay > 0, invitation.isPrivate == VipTable ? invitation.roomKey : null);

        var age = TimeHelper.ServerSeconds - (long.TryParse(msgModel.time, CultureInfo.InvariantCulture, out var time) ? time : 0) / 1000;
        var isOpen = !isMe && msgModel.isExpired != "1" && age < Lifetime;
        if (!isMe && !isOpen && msgModel.isExpired != "1")
            Close(msgModel);
        ShowState(isOpen);
        return size;
    }

    /// <summary>Both kinds of invitation tell the same things.</summary>
    void Read()
    {
        teamCode = "";
        invitation = bodyContent as MessageContent_Invite ?? new MessageContent_Invite();
        if (bodyContent is not MessageContent_Team team)
            return;
        teamCode = team.teamCode ?? "";
        invitation = new MessageContent_Invite { isPrivate = team.isPrivate, roomId = team.roomId, gamePay = team.gamePay, gameType = team.gameType, gameId = team.gameId, playerNum = team.playerNum };
    }

    void ShowState(bool isOpen)
    {
        sureBtn.Node.SetActive(isOpen);
        state.SetActive(!isOpen);
        msgInfo.Key = isMe ? "pcmsg16" : "pcmsg10";
    }

    static void Close(ChatMsgRecord message)
    {
        ChatMsgManager.Inst.InviteGameExpired(message.msgId);
        message.isExpired = "1";
    }

    void Join()
    {
        if (m_isPublicInviteDown)
            return;
        OnInviteDown();
        // What comes next can take this row before he has said that he leaves his room.
        var (asked, table, code) = (msgModel, invitation, teamCode);
        VornaSwaggerApi.InvitationStands(new InvitationModel { isPrivate = invitation.isPrivate, gameId = invitation.gameId, roomId = invitation.roomId, teamCode = teamCode }).Then(stands =>
        {
            // Whoever has gone elsewhere meanwhile stays there.
            if (!IsActiveAndEnabled || msgModel != asked)
                return;
            if (!stands)
                CloseNow(asked);
            if (!IsSeated(stands) && stands && MatchLogic.IsHallThere() && (invitation.isPrivate == PrivateTable || PlayerData.Inst.CostMoney(MoneyType.GOLD, invitation.gamePay)))
                WayToGame.Go(() => Accept(asked, table, code));
        });
        TrackEventManager.Tag("1000024", "button_click", "private_chat", 1, "btn_name", "btn_game_invite", "btn_id", "100336",
            "btn_type", invitation.isPrivate switch { Team => "TEAM-UP", VipTable => "VIP ROOM", _ => "PRIVATE" }, "share_from_user_id", msgModel.fromPeople);
    }

    /// <summary>He can have said yes elsewhere, and waits behind the conversation: then he goes back there. From another hosted table he gets up himself.</summary>
    bool IsSeated(bool stands)
    {
        if (invitation.isPrivate == PrivateTable)
        {
            var isHere = UIManager.Inst.IsCovered(UIDataMgr.UIPrivateMatching) && LDGameManager.Inst.PrivateRoomInfo.createIdx == invitation.roomId;
            if (isHere)
                MatchLogic.Inst.OnPrivateGameBackRequest(true);
            return isHere;
        }
        if (!stands || invitation.isPrivate != VipTable || (HostedTable.OwnOf(false) ?? HostedTable.OwnOf(true)) is not { } own)
            return false;
        if (own.createIdx == invitation.roomId)
            UIManager.Inst.BringBack(own.gameId == (int)GameID.BINGO ? UIDataMgr.UIVipBingoRoom : UIDataMgr.UIVipRoom);
        else
            UIManager.Inst.ToastByID("ids_toast_viproom4");
        return true;
    }

    void Accept(ChatMsgRecord message, MessageContent_Invite table, string code)
    {
        EventManager.Inst.RoomMinifyCool.Invoke();
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIInvite, false);
        if (TypeOf(message) == ChatMessageType.BINGO_VIP)
        {
            // He has no seat before he has chosen his cards.
            UIManager.Inst.ShowUIForms(UIDataMgr.UIVipBingoJoinRoom, (table.roomId, table.gameType, true));
            return;
        }
        if (table.isPrivate == Team)
            HallManager.Inst.JoinTeamRoomByRoomId(code, (GameType)table.gameType);
        else if (table.isPrivate == VipTable)
            HallManager.Inst.JoinVipRoomByRoomId(false, table.roomId, table.gamePay);
        else if (table.isPrivate == PrivateTable)
            HallManager.Inst.JoinPrivateRoomByRoomId(table.roomId, table.roomKey ?? "");
        HallData.Inst.lastPrivateChatInviteRecord = message;
        HallNet.Inst.SendFlushCurrency();
        CloseNow(message);
    }

    void CloseNow(ChatMsgRecord message)
    {
        Close(message);
        if (message.msgId == msgModel.msgId)
            ShowState(false);
    }
}
