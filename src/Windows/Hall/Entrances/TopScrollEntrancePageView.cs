using GameHallV2;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The banners above the board: the race, and pages of events.</summary>
public sealed class TopScrollEntrancePageView : BasePageView<ICollectEntrance>
{
    /// <summary>Seconds. The hall is seen first.</summary>
    const float AskDelay = 0.08f;

    static TopScrollEntranceLogic Logic => TopScrollEntranceLogic.Inst;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear<GameRankConfigResponse>(nameof(MessageTypeV2.GameRankConfigCmd), _ => Refresh());
        Hear<GameRankPlayerListResponse>(nameof(MessageTypeV2.GameRankPlayerListCmd), _ => Refresh());
        Hear(EventEnum.TopScrollEntranceRefresh, Refresh);
        Hear(EventManager.Inst.DayBegan, static () => Ask(true));
        After(AskDelay, static () =>
        {
            if (PlayerData.Inst.IsLogined)
                Ask(false);
        });
    }

    static void Ask(bool force)
    {
        Logic.RequestLdActivity(force);
        Logic.RequestH5EntranceInfo(force);
    }

    void Refresh() => RefreshView(GetActiveList());

    protected override List<ICollectEntrance> GetActiveList() => [.. Logic.LogicData.Entrances.Where(static entrance => entrance.CheckIsActive())];

    protected override bool IsSamePage(ICollectEntrance one, ICollectEntrance other) => one is BannerActivityInfoModel banner
        ? other is BannerActivityInfoModel former && former.id == banner.id
        : one.GetType() == other.GetType();

    protected override ListItem? GetItemByIndex(List view, int index)
    {
        switch (list![CaculateRealIndex(index)])
        {
            case GameRankConfigResponse:
                return view.NewItem(nameof(LdActivityEntranceItem));
            case BannerActivityInfoModel banner:
                var item = view.NewItem(nameof(H5EntranceItem))!;
                item.Node.GetComponent<H5EntranceItem>()!.Load(banner);
                return item;
            default:
                return null;
        }
    }
}
