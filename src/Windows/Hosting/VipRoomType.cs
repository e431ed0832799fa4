using Vorna.Engine;

namespace Vorna;

/// <summary>Chooses which hosted tables are shown.</summary>
public class VipRoomType : Component
{
    protected virtual bool IsBingo => false;

    [Bind] readonly Button back = null!;
    [Bind] readonly Button showall = null!;
    [Bind] readonly Button spectator = null!;
    [Bind] readonly Button creating = null!;
    [Bind("showall/redPoint")] readonly Node allMark = null!;
    [Bind("spectator/redPoint")] readonly Node spectatorMark = null!;
    [Bind("creating/redPoint")] readonly Node creatingMark = null!;

    UIData Lobby => IsBingo ? UIDataMgr.UIVipBingoRoom : UIDataMgr.UIVipRoom;

    protected override void OnCreated()
    {
        back.onClick.Add(() => Lobby.Tell(VipRoomOp.CHANGEROOMTYPE, null));
        showall.onClick.Add(() => Choose(MyVipRoomType.showall, allMark, spectatorMark, creatingMark));
        spectator.onClick.Add(() => Choose(MyVipRoomType.spectator, spectatorMark));
        creating.onClick.Add(() => Choose(MyVipRoomType.waitstart, creatingMark));
    }

    void Choose(MyVipRoomType type, params Node[] seen)
    {
        Lobby.Tell(VipRoomOp.CHANGEROOMTYPE, type);
        foreach (var mark in seen)
            mark.SetActive(false);
        allMark.SetActive(spectatorMark.ActiveSelf || creatingMark.ActiveSelf);
        Lobby.Tell(VipRoomOp.SETREDPOINT, allMark.ActiveSelf);
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.List, null, IsBingo);
    }

    public void ShowSpectorRedPoint(bool show) => Mark(spectatorMark, show);

    public void ShowWaitStartRedPoint(bool show) => Mark(creatingMark, show);

    void Mark(Node mark, bool show)
    {
        mark.SetActive(show);
        allMark.SetActive(show);
    }
}

/// <summary>The same at bingo, where nobody watches.</summary>
public sealed class VipBingoRoomType : VipRoomType
{
    protected override bool IsBingo => true;
}
