using Enums;
using Vorna;
using Xclient;

namespace ChatRoom;

/// <summary>Red packs: coins that somebody gives to the room, for whoever is quick.</summary>
public sealed class RedPackLogic : SingletonLogic<RedPackLogic, RedPackData>
{
    static void Send<T>(Pck command, T request) where T : class => RoomNet.Inst.SendMsg(command, request);

    public static void UnpackRedPack(RedPackModel? pack)
    {
        if (pack != null)
            Send(Pck.RoomRpUnpack, new UnpackRedPackReq { Uuid = pack.Uuid });
    }

    /// <summary>Asks who got how much.</summary>
    public static void ShowRedPackDetails(RedPackModel? pack)
    {
        if (pack != null)
            Send(Pck.RoomRpShowDetails, new UnpackRedPackReq { Uuid = pack.Uuid });
        else
            UIManager.Inst.CloseUIForms(UIDataMgr.UIRedPack);
    }

    public static void SendRedPackThanksNote(RedPackModel? pack)
    {
        if (pack != null)
            Send(Pck.RoomRpSendNotes, new SendRedPackThanksNoteReq { Uuid = pack.Uuid });
    }

    /// <summary>What the player has tried is over for him.</summary>
    public void RemoveUnpackRedPack()
    {
        LogicData.RemoveTried();
        UpdateRedPacks();
    }

    public static void UpdateRedPacks() => RoomViewHelper.GetRoomDataView()?.RefreshActivityView();
}

/// <summary>The red packs that the player has not finished with, in the order in which they came.</summary>
public sealed class RedPackData
{
    readonly List<RedPackModel> red_pack_list = [];

    RedPackModel? current_show_red_pack;

    /// <summary>His last try.</summary>
    RedPackUserModel? unpack_model;

    public BindProperty<int> count { get; } = new();

    bool CheckCurrentRedPackInvalid => current_show_red_pack == null || unpack_model != null && (unpack_model.Base == null || unpack_model.Base.Uuid == current_show_red_pack.Uuid);

    /// <summary>The one to show: the last one until he has tried it, then the next. Null when there is none.</summary>
    public RedPackModel? Get()
    {
        if (!CheckCurrentRedPackInvalid)
            return current_show_red_pack;
        RemoveTried();
        return current_show_red_pack = red_pack_list.FirstOrDefault();
    }

    public void RemoveTried()
    {
        if (!CheckCurrentRedPackInvalid)
            return;
        if (current_show_red_pack != null)
            red_pack_list.RemoveAll(pack => pack.Uuid == current_show_red_pack.Uuid);
        (current_show_red_pack, unpack_model) = (null, null);
        Count();
    }

    public void Add(RedPackModel pack)
    {
        red_pack_list.Add(pack);
        Count();
    }

    public void Set(IEnumerable<RedPackModel> packs)
    {
        Clear();
        red_pack_list.AddRange(packs);
        Count();
    }

    /// <param name="coins">0 when he was too late.</param>
    public void Try(int coins)
    {
        if (coins > 0)
            current_show_red_pack?.State = RedPackState.None;
        unpack_model = new RedPackUserModel { Base = current_show_red_pack, isOpened = true, Obtain = coins };
    }

    public void Begin(string uuid) => red_pack_list.Find(pack => pack.Uuid == uuid)?.State = RedPackState.Running;

    public void End(string uuid)
    {
        red_pack_list.RemoveAll(pack => pack.Uuid == uuid);
        if (current_show_red_pack?.Uuid == uuid)
            current_show_red_pack = null;
        Count();
    }

    public void Clear()
    {
        red_pack_list.Clear();
        (current_show_red_pack, unpack_model) = (null, null);
        Count();
    }

    void Count() => count.Value = red_pack_list.Count;
}
