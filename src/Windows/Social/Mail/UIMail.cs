using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The player's letters.</summary>
public sealed class UIMail_2 : PopupUIBase
{
    static readonly HashSet<int> vipKinds = [4, 8, 9];

    [Bind] readonly Button deleteAll_btn = null!;
    [Bind] readonly Button receiveAll_btn = null!;
    [Bind] readonly Node noMails = null!;
    [Bind] readonly List loopView = null!;
    [Bind] readonly Text txtMailCount = null!;

    List<GameMailModel> mails = [];

    protected override void InitComponent()
    {
        loopView.Rows(() => mails, static mail => mail.id, static (UIMailItem row, GameMailModel mail) => row.SetInfo(mail));
        AddClick(deleteAll_btn, DeleteAll);
        AddClick(receiveAll_btn, ReceiveAll);
    }

    protected override void RegisterEvents()
    {
        Hear<List<GameMailModel>?>(VornaSwaggerProtocal.MailList, _ => RefreshMailAndSort());
        foreach (var edit in (string[])[VornaSwaggerProtocal.ReadMail, VornaSwaggerProtocal.ReceiveMail, VornaSwaggerProtocal.DeleteMail])
            Hear<bool>(edit, _ => RefreshMails(MailLogic.Inst.Mails));
        Hear(EventManager.Inst.DateChanged, loopView.Refresh);
    }

    protected override void Ask() => MailLogic.Inst.RequestMailList(true);

    protected override void UpdateInfo()
    {
        // What has gone since the last time isn't seen to go.
        loopView.Node.SetActive(MailLogic.Inst.Mails.Count > 0);
        noMails.SetActive(false);
        RefreshMailAndSort();
        loopView.MoveTo(0);
    }

    public override void Redisplay()
    {
        base.Redisplay();
        RefreshMailAndSort();
    }

    /// <summary>Important ones first, then the newest.</summary>
    void RefreshMailAndSort()
    {
        var all = MailLogic.Inst.Mails;
        all.RemoveAll(static mail => mail.LongOverdueTime <= TimeHelper.ServerSeconds);
        GameMailModel[] sorted = [.. all.OrderByDescending(static mail => mail.isMajor).ThenByDescending(static mail => mail.LongSendTime).ThenBy(static mail => mail.isGet)
            .ThenByDescending(static mail => mail.attachmentList?.Count ?? 0).ThenByDescending(static mail => mail.id)];
        all.Clear();
        all.AddRange(sorted);
        RefreshMails(all);
    }

    void RefreshMails(List<GameMailModel> list)
    {
        mails = list;
        WindowMotion.Show(noMails, MailLogic.Inst.AreKnown && mails.Count == 0);
        WindowMotion.Show(txtMailCount.Node, MailLogic.Inst.AreKnown);
        txtMailCount.Content = !MailLogic.Inst.AreKnown ? "" : TextFormat.Fill(LocalizationManager.GetLocalizationData("mail_count"), mails.Count, MailLogic.MaxMail);
        var hasReward = mails.Exists(static mail => mail.hasReward);
        // The way to throw them all away takes the place of the one that he may just be tapping.
        if (!hasReward && WindowMotion.IsShown(receiveAll_btn.Node))
            Surprise.Note(deleteAll_btn.Node, isOther: true);
        WindowMotion.Show(receiveAll_btn.Node, hasReward);
        WindowMotion.Show(deleteAll_btn.Node, mails.Count > 0 && !hasReward);
        // The last ones fade away together, as they were.
        WindowMotion.Show(loopView.Node, mails.Count > 0);
        if (mails.Count > 0)
            loopView.Refresh();
    }

    void DeleteAll()
    {
        if (mails.Count > 0)
            MailLogic.Inst.RequestDeleteMail(true, [.. mails]);
    }

    void ReceiveAll()
    {
        GameMailModel[] full = [.. mails.Where(static mail => !mail.isGet)];
        if (full.Any(HoldsVip) && MustLinkFirst)
            GuestWish.Inst.AskToLink(GuestWish.Anything, ReceiveAll);
        else
            MailLogic.Inst.RequestReceiveMail(true, full);
    }

    internal static bool HoldsVip(GameMailModel mail) => mail.attachmentList?.Exists(static thing => vipKinds.Contains(thing.type)) == true;

    /// <summary>Whoever can be anybody again tomorrow keeps nothing of that kind.</summary>
    internal static bool MustLinkFirst => PlayerData.Inst.IsTourist && PlayerData.HasLoginInfo && !SceneLoader.Inst.IsInCurrentScene(SceneStateType.LUDO);

    protected override void OnCloseBtnDown()
    {
        base.OnCloseBtnDown();
        if (MailLogic.Inst.LogicData.Value is { } data)
            data.FocusId = 0;
    }
}

/// <summary>A letter in the list.</summary>
public sealed class UIMailItem : BaseBehaviour
{
    const int LongestTitle = 25, SecondsOfDay = 86_400, Soon = 7;

    [Bind] readonly Image back = null!;
    [Bind] readonly Image envelope = null!;
    [Bind] readonly Image readIcon = null!;
    [Bind] readonly Node newIcon = null!;
    [Bind] readonly Node boxIcon = null!;
    [Bind] readonly Node goTag = null!;
    [Bind] readonly Text title = null!;
    [Bind] readonly Text startTime = null!;
    [Bind] readonly Text endTime = null!;

    GameMailModel _mail = new();

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(OnClickMail);

    protected override void OnEnabled() => Hear<int>(EventEnum.MailFocus, Focus);

    public void SetInfo(GameMailModel mail)
    {
        _mail = mail;
        title.Content = Text.Literal(KestroHelper.OptimizeName(mail.title ?? "", LongestTitle, true));
        startTime.Content = DayOf(mail);
        var days = (mail.LongOverdueTime - TimeHelper.ServerSeconds) / SecondsOfDay;
        endTime.Content = days < 1 ? LocalizationManager.GetLocalizationData("mail_last_day") : TextFormat.Fill(LocalizationManager.GetLocalizationData("mail_days"), days);
        endTime.Color = SkiaSharp.SKColor.Parse(days <= Soon ? "#C9302C" : "#4A677C");
        envelope.Style = mail.isRead ? "btn grey" : "btn lagoon";
        readIcon.Sprite = Pictures.Load(mail.isRead ? "Textures/Icons/envelope-open-fill" : "Textures/Icons/envelope-simple-fill");
        newIcon.SetActive(!mail.isGet && !mail.isRead);
        boxIcon.SetActive(mail.hasReward);
        goTag.SetActive(mail.IsImportant);
        Focus(MailLogic.Inst.LogicData.Value?.FocusId ?? 0);
    }

    internal static string DayOf(GameMailModel mail) => TimeHelper.NameOf(TimeHelper.ToLocalDateTime(mail.LongSendTime, true).Date);

    void Focus(int id) => back.Style = _mail.hasReward || id == _mail.id ? "row self" : "row";

    void OnClickMail()
    {
        MailLogic.Inst.LogicData.Value!.FocusId = _mail.id;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMailDetail, _mail);
        EventManager.Invoke(EventEnum.MailFocus, _mail.id);
        if (_mail.isRead)
            return;
        _mail.isRead = true;
        MailLogic.Inst.RequestReadMail(false, _mail);
    }
}

/// <summary>An open letter.</summary>
public sealed class UIMailDetail : PopupUIBase, IOpensWith<GameMailModel>
{
    const int LongestTitle = 24, RoomTicket = 12;

    [Bind("Panel/plate/Title")] readonly Text txtTitle = null!;
    [Bind] readonly Node important = null!;
    [Bind] readonly Text sent = null!;
    [Bind] readonly Text txtMsg = null!;
    [Bind] readonly ScrollView msgScroll = null!;
    [Bind] readonly Node nodeReward = null!;
    [Bind] readonly Node nodeRewardParent = null!;
    [Bind] readonly Button delete_btn = null!;
    [Bind] readonly Button receive_btn = null!;

    GameMailModel mail = new();

    protected override void InitComponent()
    {
        AddClick(delete_btn, () => MailLogic.Inst.RequestDeleteMail(false, mail));
        AddClick(receive_btn, ReceiveMail);
    }

    protected override void RegisterEvents()
    {
        Hear<bool>(VornaSwaggerProtocal.ReceiveMail, _ => Show(mail));
        Hear<bool>(VornaSwaggerProtocal.DeleteMail, _ => CloseIfGone());
        Hear<List<GameMailModel>?>(VornaSwaggerProtocal.MailList, _ => Renew());
        Hear(EventManager.Inst.DateChanged, () => sent.Content = UIMailItem.DayOf(mail));
    }

    /// <summary>What lay in it can have been taken meanwhile.</summary>
    protected override void RedisplayOnce() => Show(mail);

    /// <summary>On a slow line he reads the next one by now.</summary>
    void CloseIfGone()
    {
        if (!MailLogic.Inst.Mails.Exists(told => told.id == mail.id))
            CloseUIForm();
    }

    /// <summary>What nobody takes in time becomes his by itself, also while he reads.</summary>
    void Renew()
    {
        if (MailLogic.Inst.Mails.Find(told => told.id == mail.id) is not { } told)
            return;
        if (told.isGet != mail.isGet)
            Show(told);
        else
            mail = told;
    }

    public void Display(GameMailModel letter)
    {
        Show(letter);
        msgScroll.VerticalPosition = 1;
    }

    /// <summary>He may be in the middle of it.</summary>
    void Show(GameMailModel letter)
    {
        mail = letter;
        txtTitle.Content = Text.Literal(KestroHelper.OptimizeName(mail.title ?? "", LongestTitle, true));
        important.SetActive(mail.IsImportant);
        sent.Content = UIMailItem.DayOf(mail);
        txtMsg.Content = mail.content ?? "";
        var things = mail.attachmentList ?? [];
        nodeReward.SetActive(things.Count > 0);
        nodeRewardParent.AddChildsMtp(nodeRewardParent[0], things, (cell, thing, _) => cell.GetComponent<UIMailRewardItem>()!.SetInfo(thing, mail.isGet));
        if (!mail.hasReward && receive_btn.Node.ActiveInHierarchy)
            Surprise.Note(delete_btn.Node, isOther: true);
        receive_btn.Node.SetActive(mail.hasReward);
        delete_btn.Node.SetActive(!mail.hasReward);
    }

    void ReceiveMail()
    {
        var holdsTicket = mail.attachmentList?.Exists(static thing => thing.type == RoomTicket) == true;
        if ((UIMail_2.HoldsVip(mail) || holdsTicket) && UIMail_2.MustLinkFirst)
        {
            GuestWish.Inst.AskToLink(GuestWish.Anything, ReceiveMail);
            return;
        }
        if (holdsTicket && PlayerData.Inst.CheckVip(VIPLevel.VIP2, VIPCompareType.GreaterOrEqual))
        {
            UIManager.Inst.ToastByID("ids_toast_viproom_mail");
            return;
        }
        MailLogic.Inst.RequestReceiveMail(false, mail).Finally(receive_btn.AwaitAnswer());
    }
}

/// <summary>Something that lies in a letter.</summary>
public sealed class UIMailRewardItem : Component
{
    [Bind("reward")] readonly RewardWidget reward = null!;
    [Bind] readonly Node tick = null!;

    public void SetInfo(GameMailAttachmentModel thing, bool isGet)
    {
        const int minutesOfDay = 24 * 60;
        var kind = MailRewards.KindOf(thing);
        reward.Load(thing.sourceUrl, kind, kind == LocalAssetType.HeadFrame ? thing.effectiveTime / minutesOfDay : thing.sourceId, kind == LocalAssetType.HeadFrame ? 1 : MailRewards.AmountOf(thing));
        tick.SetActive(isGet);
    }
}

/// <summary>Tells for a moment, beside the way to the letters, whether a present waits there.</summary>
public sealed class UIMailTips : Component
{
    const float UsualTime = 5;

    [Bind] readonly Node m_noReward = null!;
    [Bind] readonly Node m_hasReward = null!;

    double m_time;
    float leftTime;

    protected override void OnEnabled()
    {
        var hasReward = MailLogic.Inst.LogicData.Value?.HasReward == true;
        m_hasReward.SetActive(hasReward);
        m_noReward.SetActive(!hasReward);
        var time = GameData.Inst.ClientConfig.Value?.mailTipShowTimes is > 0 and var told ? told : UsualTime;
        m_time = Clock.RealTime + (leftTime > 0 ? leftTime : time);
        AfterIfSeen(leftTime > 0 ? leftTime : time, () => WindowMotion.Show(Node, false));
    }

    protected override void OnDisabled() => leftTime = (float)Math.Max(0, m_time - Clock.RealTime);
}
