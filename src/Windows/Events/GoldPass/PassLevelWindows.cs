using System.Globalization;
using System.Text.Json.Nodes;
using Vorna.Engine;

namespace Vorna;

/// <summary>Asks whether the next level shall be bought. It is opened with its price and the season.</summary>
public sealed class UIPassLvUpTips : PopupUIBase, IOpensWith<(int needGold, int seasonID)>
{
    [Bind] readonly Button m_Confrim = null!;
    [Bind] readonly Text m_needGold = null!;

    int needGold, seasonID;

    protected override void InitComponent() => Bind(m_Confrim, Confirm);

    public void Display((int needGold, int seasonID) arg)
    {
        (needGold, seasonID) = arg;
        m_Confrim.About = needGold;
        m_needGold.Content = needGold.ToString("N0", CultureInfo.InvariantCulture);
    }

    void Confirm()
    {
        if (needGold == 0)
            return;
        CloseUIForm();
        if (!PlayerData.Inst.CostMoney(MoneyType.DIAMOND, needGold))
            return;
        UIDataMgr.UIEventPass.Tell(EventPassOp.SHOWMASK, true);
        PlazaHttpRequest.Inst.AccountGoldPassLevelUp(seasonID);
    }
}

/// <summary>Celebrates a level that was bought, and then shows it on the page. It is opened with the server's answer.</summary>
public sealed class UIEventPassLevelLock : PopupUIBase, IOpensWith<JsonNode>
{
    [Bind] readonly PassMoment moment = null!;

    JsonNode? jd;

    public void Display(JsonNode reply)
    {
        jd = reply;
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.levelup);
        moment.Play($"{reply["level"]}", "", OnCloseBtnDown);
    }

    protected override void OnCloseBtnDown()
    {
        if (jd is not { } reply)
            return;
        jd = null;
        var account = GoldPassInfoModel.Instance.accountGoldPass;
        account.ParseData(reply);
        account.totalExperience.Value = account.experience.Value + account.level.Value * account.levelExp.Value;
        PlayerPrefs.SetInt($"{PlayerData.Inst.id}int_lastEventPassTotalExp{GoldPassInfoModel.Instance.goldPassConfig.id.Value}", account.totalExperience.Value);
        UIDataMgr.UIEventPass.Tell(EventPassOp.SHOWMASK, false);
        EventManager.Inst.GoldPassDetail.Invoke();
        DestroyUIForm();
    }
}

/// <summary>A film with a number in it, and perhaps a few words. A tap goes on at once.</summary>
public sealed class PassMoment : Component
{
    const float Turn = 0.25f, Longest = 4;

    /// <summary>When number and words appear, and when they go.</summary>
    [Bind] readonly float numberFrom, titleFrom, until;
    [Bind] readonly string effect = "";
    [Bind] readonly SimpleVideoPlayer film = null!;
    [Bind] readonly Text number = null!;
    [Bind] readonly Text title = null!;
    [Bind] readonly Button skip = null!;

    Action? then;

    protected override void OnCreated() => skip.onClick.Add(End);

    public void Play(string shown, string words, Action? next)
    {
        (number.Content, title.Content, then) = (shown, words, next);
        WindowMotion.Show(Node, true);
        film.VideoEvent = (kind, _) =>
        {
            if (kind != VideoEventType.Started)
                End();
        };
        film.OnOpenVideoFile(effect);
        foreach (var (part, from) in (ReadOnlySpan<(Node, float)>)[(number.Node, numberFrom), (title.Node, titleFrom)])
        {
            part.KillTweens();
            part.Scale = default;
            After(from, () => part.ScaleTo(1, Turn).With(Eases.OutBack));
            After(until, () => part.ScaleTo(0, Turn).With(Eases.InBack));
        }
        After(Longest, End);
    }

    void End()
    {
        CancelScheduled(nameof(End));
        if (!WindowMotion.IsShown(Node))
            return;
        WindowMotion.Show(Node, false);
        then?.Invoke();
    }
}

/// <summary>Shows the season that comes next.</summary>
public sealed class UIGoldPassNotice : PopupUIBase
{
    [Bind] readonly Text title = null!;
    [Bind] readonly Text m_time = null!;
    [Bind] readonly Node when = null!;
    [Bind] readonly Text content = null!;
    [Bind] readonly Image m_actImage = null!;
    [Bind] readonly Button m_JumpBtn = null!;

    protected override void InitComponent() => Bind(m_JumpBtn, () =>
    {
        OnCloseBtnDown();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIEventPass);
    });

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.ShowEventPassNotice, _ => Show());
        Hear(EventManager.Inst.GoldPassLevelState, _ => Show());
    }

    protected override void Ask() => PlazaHttpRequest.Inst.GetGoldPassNoticeConfig();

    protected override void UpdateInfo() => Show();

    void Show()
    {
        var notice = GoldPassNoticeModel.Instance;
        title.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("eventpass_season"), GoldPassMode.Instance.isBuyPass.fSeasonId.Value + 1);
        var isTold = notice.noticeEndTimeSpan.Value > 0;
        when.SetActive(isTold);
        m_actImage.Node.SetActive(isTold);
        m_time.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("event_starts_on"), TimeHelper.NameOf(TimeHelper.ToLocalDateTime(notice.noticeEndTimeSpan.Value, second: true)));
        if (notice.noticeContent.GetNormalList().Find(static words => words.languageId.Value == LanguageManager.Inst.LangID) is not { } own)
            return;
        content.Content = own.content.Value;
        m_actImage.LoadInPlace(own.imageUrl.Value, ResEnum.Pic);
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();
}
