using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Says beside the button of gifts that something in the backpack ends soon. The next touch closes it.</summary>
public sealed class BagExpireTips : BaseBehaviour
{
    const float Stay = 6;

    [Bind] readonly Node bagExpireTips = null!;

    readonly BagItemExpireCache bagExpireCache = new();

    protected override void OnCreated() => bagExpireTips.SetActive(false);

    protected override void OnEnabled()
    {
        Hear<RespBackpack>(RoomApiProtocal.RequestBackpack, Check);
        Hear(EventManager.Inst.OnRoomLightingGameShow, Close);
        Hear(Pointer.Pressed, _ => Close());
    }

    protected override void OnDisabled() => bagExpireTips.SetActive(false);

    void Close() => WindowMotion.Show(bagExpireTips, false);

    void Check(RespBackpack reply)
    {
        if (!bagExpireCache.Check(reply.PropLists))
            return;
        WindowMotion.ShowFor(Stay, bagExpireTips);
        TrackEventManager.Tag("3000084", "back_expiration_reminder", "gift_shop", 2);
    }
}

/// <summary>So many new things lie in the backpack.</summary>
public sealed class BagMark : Component
{
    [Bind] readonly Node badge = null!;
    [Bind("badge/text")] readonly Text count = null!;

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnUncheckCountChanged, Show);
        Show(BagLogic.Inst.LogicData.uncheckCount);
    }

    void Show(int fresh)
    {
        const int Most = 99;
        badge.SetActive(fresh > 0);
        count.Content = fresh > Most ? $"{Most}+" : $"{fresh}";
    }
}
