using VornaSwagger;

namespace Vorna;

/// <summary>Coins for a film, after a game.</summary>
public sealed class AdWatchLogic : SingletonTemplate<AdWatchLogic>
{
    /// <summary>Asks whether coins are offered for a film, and offers them.</summary>
    public void CoinAd() => VornaSwaggerApi.AccountAdGoldPopup().Then(static offer =>
    {
        if (offer is { isShow: true })
            UIManager.Inst.ShowUIForms(UIDataMgr.UICoinRewardAd, offer);
    });

    /// <summary>Tells why a film brought nothing.</summary>
    public void ExecuteCode(int code) => UIManager.Inst.MakeSpecifyToast(code is ErrorCodeDefine.FilmNotWatched or 101520 ? "get_failed1" : "get_failed2");
}
