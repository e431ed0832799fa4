using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>An event in the hall: its picture, and the way there.</summary>
public sealed class ActivityWidget : BaseBehaviour
{
    [Bind] readonly Button button = null!;
    [Bind] readonly RawImage pic = null!;
    [Bind] readonly Node? redDot = null;
    [Bind("patch")] readonly PatchDownloaderWidget downloader = null!;

    HomeActivityInfoModel? model;

    /// <summary>He has tapped the dice, and their round is on its way.</summary>
    bool waitsForDice;

    protected override void OnCreated() => Bind(button, OnClick);

    protected override void OnEnabled()
    {
        waitsForDice = false;
        Hear<List<H5ActivityRedDotModel>?>(VornaSwaggerProtocal.H5ActivityRedPoint, _ => ShowMark());
        Hear<AccountPrizeQuizModel?>(VornaSwaggerProtocal.AccountPrizeQuiz, _ => OpenDice());
    }

    public void Init(HomeActivityInfoModel data)
    {
        model = data;
        pic.LoadUrl(data.enterImageUrl, onFinish: hasCome =>
        {
            if (hasCome)
                pic.Node.Size = pic.FitInto(pic.Node.Parent!.Size);
        });
        ShowMark();
        downloader.CheckPatchIntegrality((ActType)data.type switch
        {
            ActType.EVENT_TYPE_SLOT_MACHINE => AssetBundleTag.Slot,
            ActType.EVENT_TYPE_CONSUME_DRAW => AssetBundleTag.Prize,
            ActType.EVENT_TYPE_HUNDRED_PEOPLE_FIELD => AssetBundleTag.Gambling,
            _ => AssetBundleTag.None,
        });
    }

    void ShowMark() => redDot.SetActiveUI(model != null && ActivityLogic.Inst.GetH5State(model.id));

    void OnClick()
    {
        if (model is not { } shown)
            return;
        NewModuelLogic.Inst.RequestRemindNewModuel(GameHall.AccountAnimationType.ActivityOpenAnimation);
        if (string.IsNullOrEmpty(shown.activeUrl))
            OpenOwn(shown);
        else if (shown.type != (int)ActType.EVENT_TYPE_HALL_LINK_PACK)
        {
            TrackEventManager.Tag("1000026", "res_click", "battle", 1, "res_id", $"{shown.id}", "res_jump_url", shown.activeUrl);
            ActivityLogic.Inst.OpenPage(shown.activeUrl, shown.id, ClientEventStatisticType.BATTLE_ACTIVITY);
        }
        else if (long.TryParse(shown.activeUrl, CultureInfo.InvariantCulture, out var pack))
        {
            ActivityLogic.Inst.See(shown.id, ClientEventStatisticType.BATTLE_ACTIVITY);
            UIManager.Inst.ShowUIForms(UIDataMgr.UIHallLinkPack, pack);
        }
    }

    void OpenOwn(HomeActivityInfoModel shown)
    {
        switch ((ActType)shown.type)
        {
            case ActType.EVENT_TYPE_CONSUME_DRAW:
                waitsForDice = true;
                PrizeQuizLogic.Inst.RequestPrizeQuizeInfo();
                return;
            case ActType.EVENT_TYPE_LUCKY_DRAW:
                UIManager.Inst.ShowUIForms(UIDataMgr.UILuckyDraw);
                break;
            case ActType.EVENT_TYPE_SLOT_MACHINE when shown.IsValid:
                UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachine, shown.showEndTimeSpan);
                break;
            case ActType.EVENT_TYPE_HUNDRED_PEOPLE_FIELD when shown.IsValid:
                GamblingLogic.Inst.StartGame();
                break;
            case ActType.EVENT_TYPE_SLOT_MACHINE or ActType.EVENT_TYPE_HUNDRED_PEOPLE_FIELD:
                UIManager.Inst.ToastByID("ids_toast_activity_expired", ToastDelayType.ShortDelay);
                break;
        }
        ActivityLogic.Inst.See(shown.id, ClientEventStatisticType.BATTLE_ACTIVITY);
    }

    void OpenDice()
    {
        if (!waitsForDice || model == null)
            return;
        waitsForDice = false;
        if (!UIManager.Inst.ExistUI(UIDataMgr.UIPrizeQuiz))
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPrizeQuiz);
        ActivityLogic.Inst.See(model.id, ClientEventStatisticType.BATTLE_ACTIVITY);
    }
}
