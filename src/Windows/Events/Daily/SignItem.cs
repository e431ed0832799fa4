using System.Globalization;
using Game;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A day of a calendar: its gift, whether it was taken, and what a tap can still do.</summary>
public abstract class SignItem : BaseBehaviour
{
    const float Faded = 0.45f;

    [Bind("reward")] readonly AlphaGroup rewardGroup = null!;
    [Bind("reward/icon")] readonly Image m_rewardType = null!;
    [Bind("reward/loading")] readonly Node loading = null!;
    [Bind] readonly Text m_rewardValue = null!;
    [Bind] readonly Text m_dayValue = null!;
    [Bind] readonly Node m_tick = null!;
    [Bind] readonly Node? m_reSign = null;

    protected SignInRewardInfoModel? curSignInfo;

    protected abstract SignType Type { get; }

    /// <summary>The calendar's window, which goes when its owner leaves for the store.</summary>
    protected abstract UIData Window { get; }

    /// <summary>A large card, for a chest with its name.</summary>
    protected virtual bool IsWide => false;

    protected virtual bool HasWords => true;

    static PlayerSignInfo? Own => SignLogic.Inst.LogicData.PlayerInfos;

    protected override void OnCreated() => Bind(GetComponent<Button>(), SignIn);

    public void SetSignInfo(SignInRewardInfoModel info)
    {
        curSignInfo = info;
        var isToday = !info.isSignIn && info.dayCount == Own?.CurSignDay;
        var canCatchUp = m_reSign != null && Own is { CanResign: true } own && own.IsMissed(info);
        m_tick.SetActive(info.isSignIn);
        m_reSign.SetActiveUI(canCatchUp);
        m_rewardValue.Node.SetActive(!canCatchUp);
        rewardGroup.Alpha = info.isSignIn || canCatchUp && !HasWords ? Faded : 1;
        Dress(isToday, info.isSignIn || canCatchUp && !HasWords);
        m_dayValue.Content = !HasWords ? info.dayCount.ToString(CultureInfo.InvariantCulture)
            : TextFormat.Fill(LocalizationManager.GetLocalizationData(isToday ? "event_today" : "event_day"), info.dayCount);
        if (info.rewardModels is [var reward, ..])
            Show((LocalAssetType)reward.rewardType, reward);
    }

    void Dress(bool isToday, bool isOver)
    {
        var card = GetComponent<Image>()!;
        card.Style = isOver ? "well" : isToday ? "btn saffron" : "card";
        card.Fill = isOver || isToday || !IsChest ? "" : IsWide && Type == SignType.SIGN_7 ? "quality-4" : "quality-3";
        m_dayValue.Style = isToday ? "btn-label small" : "small";
        m_rewardValue.Style = isToday ? "btn-label small" : IsWide && Type == SignType.SIGN_7 ? "heading" : "label";
    }

    bool IsChest => curSignInfo!.rewardModels is [{ rewardType: >= (int)LocalAssetType.Chest1 and <= (int)LocalAssetType.Chest4 }, ..];

    void Show(LocalAssetType type, JsonRewardTypeModel reward)
    {
        GameRewardsMgr.Inst.GetRewardSprite(m_rewardType, loading, reward.rewardImgUrl, type, reward.rewardMinCount, reward.propType);
        m_rewardValue.Content = IsWide && IsChest
            ? LocalizationManager.GetLocalizationData(RewardPicture.ChestName(type))
            : RewardKind.Of(type).AmountOf(reward.rewardMinCount, reward.rewardMinCount);
    }

    public void SignIn()
    {
        if (curSignInfo is not { } day || Own is not { } own)
            return;
        if (day.isSignIn)
            UIManager.Inst.ToastErrorByID("100102");
        else if (day.dayCount == own.CurSignDay)
            SignLogic.Inst.RequestSign(Type, day.dayTimeSpan, false, "").Finally(GetComponent<Button>()!.AwaitAnswer());
        else if (day.dayCount > own.CurSignDay)
            UIManager.Inst.ToastErrorByID("100103");
        else if (own.CanResign)
            AskToCatchUp(day, own);
        else if (own.ResignLimit > 0)
            UIManager.Inst.ToastErrorByID("100105", ToastDelayType.ShortDelay, own.ResignLimit);
        else
            UIManager.Inst.ToastByID("ids_toast_gift_missed");
    }

    /// <summary>A missed gift costs some diamonds, or a film.</summary>
    void AskToCatchUp(SignInRewardInfoModel day, PlayerSignInfo own)
    {
        var (byDiamonds, byFilm) = (own.CanDiamondResign, own.CanAdResign && GameData.Inst.Channel != DownloadChannel.HUAWEI);
        var question = new AdMsgBoxInfo
        {
            MsgBoxType = MsgBoxType.OK_CANCEL,
            MsgValueFrom = MsgValueFrom.Toast,
            Params = [own.DiamondResignNum],
            TextValue = byDiamonds && byFilm ? "resign_ad_or_diamond" : byDiamonds ? "retroactivecost" : "resign_ad",
            TextOK = byDiamonds && !byFilm ? "confirm" : "ad_ok",
            FuncOK = byFilm ? Watch : Pay,
            Picture = m_rewardType.Sprite,
            RightSprite = byFilm ? Pictures.Load("Textures/Emoji/film") : null,
        };
        if (byDiamonds && byFilm)
        {
            (question.CancelValueFrom, question.TextCancel, question.FuncCancel) = (MsgValueFrom.None, own.DiamondResignNum.ToString(CultureInfo.InvariantCulture), Pay);
            question.LeftSprite = Pictures.Load("Textures/Look/gem");
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAdMsgBox, question);

        void Watch() => AdRewardLogic.Inst.PlayAdvert(AdType.Resign, film => SignLogic.Inst.RequestSign(Type, day.dayTimeSpan, true, film.uuid));

        void Pay()
        {
            if (PlayerData.Inst.CostMoney(MoneyType.DIAMOND, own.DiamondResignNum, LackCurrencyTip.MsgBox, () => UIManager.Inst.CloseUIForms(Window)))
                SignLogic.Inst.RequestSign(Type, day.dayTimeSpan, true, "").Finally(GetComponent<Button>()!.AwaitAnswer());
        }
    }
}

public sealed class UISignItem_7 : SignItem
{
    [Bind] readonly bool last;

    protected override SignType Type => SignType.SIGN_7;

    protected override UIData Window => UIDataMgr.UIDailyBonus_7;

    protected override bool IsWide => last;
}

public sealed class UISignItem_14 : SignItem
{
    [Bind] readonly bool wide;

    protected override SignType Type => SignType.SIGN_14;

    protected override UIData Window => UIDataMgr.UIDailyBonus_14;

    protected override bool IsWide => wide;
}

public sealed class UISignItem_30 : SignItem
{
    protected override SignType Type => SignType.SIGN_30;

    protected override UIData Window => UIDataMgr.UIDailyBonus_30;

    /// <summary>The cards are small: a number says enough.</summary>
    protected override bool HasWords => false;
}
