using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>To whom a gift goes: somebody in the room, all who sit there, or one of the players of the game that the room watches.</summary>
public sealed class GiftReceiver : BaseBehaviour
{
    [Bind] readonly Button receiveUserNode = null!;
    [Bind] readonly HeadInfo send_avatar = null!;
    [Bind] readonly Node send_all = null!;
    [Bind] readonly EmojiText.EmojiText m_txtSendName = null!;
    [Bind] readonly CRGiftsGuysPanel receiveUserListNode = null!;
    [Bind] readonly HeadInfo[] rebroadcast_player_head_array = [];
    [Bind] readonly Node[] rebroadcast_player_array = [];

    readonly Dictionary<int, ClientUserModel> rebroadcast_user_list = [];

    UICRGifts Window => field ??= GetComponentInParent<UICRGifts>()!;

    static RoomGiftData Gifts => RoomGiftLogic.Inst.LogicData;

    protected override void OnCreated()
    {
        foreach (var (side, slot) in rebroadcast_player_array.Index())
            Bind(slot.GetComponent<Button>(), () => GiveTo(Window.Watched?.playerInfos.Find(player => (int)player.MapArea == side)));
        receiveUserListNode.OnSelect = user =>
        {
            WindowMotion.Show(receiveUserListNode.Node, false);
            Gifts.SetReceiveUser(user);
        };
        Bind(receiveUserNode, Choose);
    }

    protected override void OnEnabled()
    {
        Hear(EventEnum.OnCurrentReceiveUserChanged, ShowReceiver);
        ShowReceiver();
    }

    public void Begin()
    {
        GetComponent<ActiveSceneNodeByIndex>()!.Show((int)Window.SendType);
        if (Window.Watched is { } watched)
            ShowPlayers(watched);
    }

    public void Choose()
    {
        if (RoomLogic.Inst.LogicData.UsersWithoutMe.Count == 0)
            UIHelper.Toast("cr_nogiftuser");
        else
            WindowMotion.Show(receiveUserListNode.Node, !WindowMotion.IsShown(receiveUserListNode.Node));
    }

    void ShowReceiver()
    {
        if (Gifts.m_sendToUser == null && Window.Watched is { } watched)
        {
            // He was a guest of the room too, and has left it: at his table he still is.
            GiveTo(watched.send_target);
            return;
        }
        var user = Gifts.m_sendToUser;
        // The lessons look for it.
        m_txtSendName.Node.Name = user == null ? "Tutorial_Condition_Not_Player" : nameof(m_txtSendName);
        CRGuysItem.Show(user, send_avatar, send_all, m_txtSendName, width: 250);
    }

    void ShowPlayers(CRGiftsBroadcastData data)
    {
        rebroadcast_user_list.Clear();
        foreach (var slot in rebroadcast_player_array)
            slot.SetActive(false);
        foreach (var player in data.playerInfos)
        {
            if (player.ShowInfo?.fPlayerInfo is not { } info)
                continue;
            rebroadcast_user_list[player.Idx] = new ClientUserModel(new UserModel { Userid = player.Idx, Name = info.SensitiveName, headPhoto = info.noBroadcasting ? "" : info.faceUrl });
            var area = (int)player.MapArea;
            rebroadcast_player_array.ElementAtOrDefault(area)?.SetActive(true);
            rebroadcast_player_head_array.ElementAtOrDefault(area)?.Show(rebroadcast_user_list[player.Idx]);
        }
        GiveTo(data.send_target);
    }

    /// <summary>One of the players whom the room watches; the others are faint.</summary>
    void GiveTo(LDPlayerInfo? player)
    {
        if (Window.Watched == null || player == null || !rebroadcast_user_list.TryGetValue(player.Idx, out var user))
            return;
        Window.Watched.send_target = player;
        Gifts.SetReceiveUser(user);
        foreach (var (side, slot) in rebroadcast_player_array.Index())
            slot.GetOrAddComponent<AlphaGroup>().Alpha = side == (int)player.MapArea ? 1 : 0.45f;
    }
}
