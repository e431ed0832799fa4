using System.Globalization;
using Vorna.Promise;
using VornaSwagger;

namespace Vorna;

/// <summary>The daily gifts.</summary>
public sealed class SignLogic : SingletonLogic<SignLogic, SignData>
{
    const int PopsOfDay = 3;

    /// <summary>Today's gift greets whoever comes: before it is known whether there is one, nothing else invites him.</summary>
    public bool IsAwaited { get; private set; }

    static SignInTimeInfoParamModel Installation => new() { plate = (int)GameData.Inst.m_deviceType };

    /// <summary>A new day asks at once, however young the answer is.</summary>
    bool NeedsUpdate => LogicData.Answer.NeedUpdate || LogicData.Answer.Value?.rewardInfos is { } days && !days.Exists(static day => TimeHelper.IsToday(day.dayTimeSpan));

    /// <param name="checkFirstToday">Whether it may open by itself.</param>
    public void RequestSignInfos(bool forceUpdate, bool checkFirstToday)
    {
        if (!NeedsUpdate && !forceUpdate)
            return;
        IsAwaited |= checkFirstToday;
        VornaSwaggerApi.AccountSignInTimeInfoV2(Installation).Then(infos =>
        {
            LogicData.Answer.Value = infos;
            LogicData.SetSignInfoNew(infos);
            EventManager.Inst.onAccountSignInTimeInfo.Invoke();
            if (!checkFirstToday)
                return;
            RequestIsFirstSignToday();
            EventManager.Inst.OnSignFlagChange.Invoke();
        }).Catch(_ => LetOthersInvite());
    }

    void RequestIsFirstSignToday() => VornaSwaggerApi.IsShowSignInModuleV2(Installation).Then(isThere =>
    {
        if (isThere)
            CheckSignPopup();
    }).Finally(LetOthersInvite);

    void LetOthersInvite()
    {
        IsAwaited = false;
        UIManager.Inst.CheckPopList();
    }

    /// <summary>The calendar opens by itself once after each login, a few times a day, as long as today's gift is there.</summary>
    void CheckSignPopup()
    {
        if (!PlayerData.Inst.BattleFlag)
            return;
        var today = TimeHelper.Today.ToString();
        if (PlayerPrefsUtil.GetStringWithID(PPDefine.SignPopTime, "", "") != today)
            PlayerPrefsUtil.SetIntWithID(PPDefine.SignPopTimes, PopsOfDay, "");
        if (GameData.Inst.IsLoginSignPop && PlayerPrefsUtil.GetIntWithID(PPDefine.SignPopTimes, 0, "") > 0
            && LogicData.PlayerInfos is { IsSignAvaliable: true } && Window is { } window)
            UIManager.Inst.AddLoginPopList(window, PopIndex.SigIn, () =>
            {
                PlayerPrefsUtil.SetIntWithID(PPDefine.SignPopTimes, PlayerPrefsUtil.GetIntWithID(PPDefine.SignPopTimes, PopsOfDay, "") - 1, "");
                PlayerPrefsUtil.SetStringWithID(PPDefine.SignPopTime, today, "");
            }, canShow: () => LogicData.PlayerInfos?.IsSignAvaliable == true);
        GameData.Inst.IsLoginSignPop = false;
    }

    /// <summary>Where his calendar is shown; null before it is known.</summary>
    public UIData? Window => LogicData.PlayerInfos?.SignType switch
    {
        SignType.SIGN_7 => UIDataMgr.UIDailyBonus_7,
        SignType.SIGN_14 => UIDataMgr.UIDailyBonus_14,
        SignType.SIGN_30 => UIDataMgr.UIDailyBonus_30,
        _ => null,
    };

    /// <param name="signInTimeSpan">When the day begins.</param>
    /// <param name="uuid">Of the film that was watched for a missed day; empty without one.</param>
    public Promise<SignInfoModel?, Exception> RequestSign(SignType type, long signInTimeSpan, bool isRetroactive, string uuid) => VornaSwaggerApi.SignInRecordAdd(new SignV2ParamModel
    {
        signInType = (int)type,
        isRetroactive = isRetroactive ? 1 : 0,
        retroactiveTimeSpan = signInTimeSpan,
        signInTimeSpan = signInTimeSpan,
        isAd = uuid.Length > 0,
        adUuid = uuid,
    }).Then(reply =>
    {
        Mark(signInTimeSpan, isRetroactive, uuid);
        if (reply != null)
            Show(reply.rewardModels);
        EventManager.Inst.onAccountSignInTimeInfo.Invoke();
    }).Catch(error =>
    {
        if (!int.TryParse(error.Message, CultureInfo.InvariantCulture, out _))
            UIManager.Inst.ToastByID("ids_toast_noNetError");
        else
            RequestSignInfos(true, false);
    });

    void Mark(long signInTimeSpan, bool isRetroactive, string uuid)
    {
        if (LogicData.PlayerInfos is not { } own)
            return;
        if (own.rewardInfos?.Find(day => day.dayTimeSpan == signInTimeSpan) is { isSignIn: false } day)
        {
            (day.isSignIn, day.daySignInType) = (true, isRetroactive ? 2 : 1);
            own.SignDays++;
            own.ResignedDays += isRetroactive ? 1 : 0;
            own.AdResignedDays += isRetroactive && uuid.Length > 0 ? 1 : 0;
        }
        if (TimeHelper.IsToday(signInTimeSpan))
            own.IsSignAvaliable = false;
    }

    /// <param name="num">So many gifts together.</param>
    public Promise<List<TreasureInfoModel>?, Exception> AccumulateSignInRecord(int num) => VornaSwaggerApi.AccumulateSignInRecordAdd(new AccumulateSignParamModel { dayNum = num }).Then(rewards =>
    {
        if (LogicData.PlayerInfos?.accumulateRewardInfos?.Find(step => step.dayNum == num) is not { } step)
            return;
        if (rewards != null)
            Show(rewards);
        step.isReceived = true;
        EventManager.Inst.onAccountCumulationSignInTimeInfo.Invoke();
    });

    /// <summary>A missed gift may have cost diamonds.</summary>
    static void Show(List<TreasureInfoModel>? rewards) =>
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData { items = UIGetObjectData.ItemsOf(rewards ?? []), btnNameOK = "result_collect", FlushCurrency = true });
}
