using System.Globalization;
using Enums;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>A tip without anything to do in it.</summary>
public sealed class UICRMemberTip : PopupUIBase;

/// <summary>Listens for a while and finds who speaks without a seat.</summary>
public sealed class UICRGhostCheck : PopupUIBase
{
    const float Listening = 8;

    [Bind] readonly Node nodeNormal = null!;
    [Bind] readonly Node nodeDetecting = null!;
    [Bind] readonly Node nodeEmpty = null!;
    [Bind("nodeList")] readonly List loopView = null!;
    [Bind] readonly Button btnDetect = null!;

    readonly HashSet<long> allIds = [], ghostIds = [], kickUsers = [];
    List<UserModel> listGhost = [];
    bool startCheck;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        Bind(btnDetect, Detect);
        loopView.Rows(() => listGhost, static user => user.Userid, (CRGhostPlayerWidget row, UserModel user) => row.Init(user, kicked => kickUsers.Add(kicked.Userid), kickUsers));
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.onPlayerTalking, OnTalking);
        Hear(RoomLogic.Inst.LogicData.roomLogined, OnLine);
    }

    protected override void RemoveEvents() => startCheck = false;

    /// <summary>What was asked on a line that has broken is asked again on the next one.</summary>
    void OnLine(bool isIn)
    {
        if (isIn && !startCheck && nodeDetecting.ActiveSelf)
            Look();
    }

    protected override void UpdateInfo() => Show(nodeNormal);

    void Show(Node page)
    {
        foreach (var other in (Node[])[nodeNormal, nodeDetecting, nodeEmpty, loopView.Node])
            other.SetActive(other == page);
    }

    void Detect()
    {
        startCheck = true;
        allIds.Clear();
        ghostIds.Clear();
        kickUsers.Clear();
        Show(nodeDetecting);
        AfterIfSeen(Listening, Finish);
    }

    void OnTalking(string stream, float volume)
    {
        if (!startCheck || volume <= 0 || !long.TryParse(stream[(stream.LastIndexOf('-') + 1)..], CultureInfo.InvariantCulture, out var id))
            return;
        allIds.Add(id);
        if (Seats.GetUserModelByUid(id) != null)
            ghostIds.Remove(id);
        else if (!Seats.MicOnSeatTimeCheck(id))
            ghostIds.Add(id);
    }

    /// <summary>The server is asked in any case: it knows those whom it has kept silent.</summary>
    void Finish()
    {
        if (!startCheck)
            return;
        startCheck = false;
        Look();
    }

    void Look() => RoomNet.Inst.SendMsg<GhostMicScanReq, GhostMicScanRes>(Pck.RoomGhostMicScan, new GhostMicScanReq
    {
        soundWaves = [.. allIds],
        Ghosts = [.. ghostIds.Where(id => !Seats.MicOnSeatTimeCheck(id))],
    }, reply => ShowGhosts(reply?.Users ?? []), _ => Show(nodeNormal));

    void ShowGhosts(List<UserModel> found)
    {
        if (IsDestroyed)
            return;
        listGhost = found;
        Show(found.Count > 0 ? loopView.Node : nodeEmpty);
        loopView.Refresh(fromTop: true);
    }
}

/// <summary>One of those, and the button that sends him out.</summary>
public sealed class CRGhostPlayerWidget : Component
{
    [Bind] readonly Button btnKick = null!;

    UserModel? user;
    Action<UserModel>? kickSuccess;

    protected override void OnCreated() => btnKick.onClick.Add(Kick);

    public void Init(UserModel tinyUser, Action<UserModel> kickAction, IReadOnlySet<long> kickUsers)
    {
        (user, kickSuccess) = (tinyUser, kickAction);
        GetComponent<PlayerDataShow>()!.Show(new ClientUserModel(tinyUser));
        btnKick.Interactable = !kickUsers.Contains(tinyUser.Userid);
    }

    void Kick()
    {
        if (user is not { } ghost)
            return;
        RoomNet.Inst.SendMsg<GhostKickReq, GhostKickRes>(Pck.RoomGhostKick, new GhostKickReq { userIds = [ghost.Userid] }, reply =>
        {
            kickSuccess?.Invoke(ghost);
            if (IsDestroyed)
                return;
            btnKick.Interactable = user != ghost;
            if (reply?.Kicks.Exists(kick => kick.userId == ghost.Userid) == true)
                UIHelper.Toast("ghost_success");
            else
                RoomToast.ShowRoomToast((int)Code.UserNotInroom);
        });
    }
}
