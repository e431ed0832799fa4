using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The place of red packs in the bar below the seats.</summary>
public sealed class ActivityRedPack : RoomActivityBase
{
    public override RoomActivityType type => RoomActivityType.RedPack;

    protected override string Template => "Blueprints/UI/Room/RedPack";

    protected override bool CheckActive() => RedPackLogic.Inst.LogicData.count.Value > 0;
}

/// <summary>Opens the red packs of the room, and says how many there are.</summary>
public sealed class RedPack : BaseBehaviour
{
    const int Most = 99;

    [Bind] readonly Button btn_mail = null!;
    [Bind] readonly Node redPoint = null!;
    [Bind] readonly Text text_new = null!;

    protected override void OnCreated() => Bind(btn_mail, static () => UIHelper.ShowInRoom(UIDataMgr.UIRedPack));

    protected override void OnEnabled()
    {
        Hear(RedPackLogic.Inst.LogicData.count, Refresh);
        Refresh(RedPackLogic.Inst.LogicData.count.Value);
    }

    void Refresh(int count)
    {
        // After the last one it goes as it was.
        if (count == 0)
            return;
        redPoint.SetActive(count > 1);
        text_new.Content = Util.ToStringClampMax(count, Most);
    }
}
