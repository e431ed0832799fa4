using System.Globalization;
using Vorna;
using Web;

namespace ChatRoom;

/// <summary>The backgrounds of rooms: the shop, the player's own, and the one that his room shows.</summary>
public sealed class BackgroundLogic : SingletonLogic<BackgroundLogic, ChatBackgroundData>
{
    public const int Done = 1;
    const int NotHis = 10_017;

    public EventManager.CustomAction RequestShopError = new(), RequestMineError = new();

    static bool IsInOwnRoom => RoomLogic.Inst.LogicData.IsOwn;

    /// <param name="id">As the room tells it; may come on any thread.</param>
    public void SetBackground(string? id)
    {
        LogicData.ShownHere = long.TryParse(id, CultureInfo.InvariantCulture, out var number) ? number : 0;
        if (IsInOwnRoom)
            LogicData.usingID = LogicData.ShownHere;
        Loom.QueueOnMainThread(() => EventManager.Inst.OnBackgroundSkinChanged.Invoke(LogicData.ShownHere));
    }

    /// <param name="id">0 for the whole shop.</param>
    public void RequestBackgroundShop(long id, Action<bool>? callback = null) => RoomApi.GetBackgroundShop(new ReqBackgroundShop { Id = id }).Then(reply =>
    {
        if (id == 0)
            LogicData.Set(reply.Lists);
        else if (reply.Lists.FirstOrDefault() is { } one)
            LogicData.Update(one);
        else
            LogicData.Remove(id);
        EventManager.Inst.OnBackgroundShopRefresh.Invoke();
        callback?.Invoke(true);
    }).Catch(_ => RequestShopError.Invoke());

    public void RequestMineBackground() => RoomApi.GetRoomBackgrounds(new ReqRoomBackgrounds()).Then(reply =>
    {
        LogicData.usingID = reply.RoomBgId;
        LogicData.SetMine(reply.Lists);
        EventManager.Inst.OnBackgroundsRefresh.Invoke();
    }).Catch(_ => RequestMineError.Invoke());

    public void UseSkin(RoomBackground data) => RoomApi.UseBackground(new ReqUseBackground { BackgroundId = data.Id }).Then(reply =>
    {
        switch (reply.Succ)
        {
            case Done:
                LogicData.usingID = reply.BackgroundId;
                if (IsInOwnRoom)
                    LogicData.ShownHere = reply.BackgroundId;
                EventManager.Inst.OnBackgroundSkinChanged.Invoke(LogicData.ShownHere);
                UIManager.Inst.MakeSpecifyToast("set_successfully");
                break;
            case NotHis when data.IsNoble == 1:
                TellRoyalLevel(data.NobleLevel);
                break;
            default:
                UIManager.Inst.MakeSpecifyToast("expired");
                break;
        }
    });

    public static void TellRoyalLevel(int level) => UIManager.Inst.MakeToast(TextFormat.Fill(LocalizationManager.GetLocalizationData("bg_use_tips"), level));

    public static void RequestBackgroundInfo(long id, Action<RespBackgroundImg> callback) => RoomApi.RequestBackgroundDataByID(new ReqBackgroundImg { Id = id }).Then(callback);

    /// <param name="success">Gets null when the server could not be reached.</param>
    public static void BuyRoomBackground(long backgroundId, Action<RespBuyRoomBackground?> success) =>
        RoomApi.BuyRoomBackground(new ReqBuyRoomBackground { BackgroundId = backgroundId }).Then(success).Catch(_ =>
        {
            success(null);
            UIManager.Inst.MakeSpecifyToast("bg_buy_error_network");
        });
}
