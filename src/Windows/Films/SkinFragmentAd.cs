using Vorna;
using Vorna.Engine;
using VornaSwagger;

namespace ChatRoom;

/// <summary>Parts of skins for a film, a few times a day.</summary>
public sealed class SkinFragmentAd : BaseBehaviour
{
    [Bind] readonly Button btn_click = null!;
    [Bind] readonly Text text_countLimit = null!;

    AccountAdFragmentRewardModel? accountModel;

    /// <summary>Nothing else happens here now.</summary>
    bool canActive = true;

    protected override void OnCreated()
    {
        Bind(btn_click, Play);
        Hear<bool>(EventEnum.AdActive, AdActive);
        Refresh(null);
    }

    protected override void OnEnabled() => AdRewardLogic.Inst.Register(AdType.Fragment);

    protected override void OnDisabled() => AdRewardLogic.Inst.Unregister(AdType.Fragment);

    protected override void Ask() => VornaSwaggerApi.AccountAdFragmentReward().Then(Refresh);

    void AdActive(bool active)
    {
        canActive = active;
        Refresh(accountModel);
    }

    void Refresh(AccountAdFragmentRewardModel? model)
    {
        if (IsDestroyed)
            return;
        accountModel = model;
        WindowMotion.Show(btn_click.Node, canActive && model is { isShow: true } && model.receiveNum < model.dailyNum);
        if (model != null)
            text_countLimit.Content = $"{model.receiveNum}/{model.dailyNum}";
    }

    void Play() => AdRewardLogic.Inst.PlayAdvert(AdType.Fragment, film => VornaSwaggerApi.AddAdFragmentReward(new() { uuId = film.uuid }).Then(reply =>
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData { items = UIGetObjectData.ItemsOf(reply?.rewardModels ?? []), btnNameOK = "result_collect" });
        SkinLogic.Inst.SendSkinRequest();
        Refresh(reply);
    }).Catch(error =>
    {
        AdWatchLogic.Inst.ExecuteCode(Util.CRRoomErrorCode(error));
        Ask();
    }));
}
