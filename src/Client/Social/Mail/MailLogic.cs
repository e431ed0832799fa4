using System.Globalization;
using Vorna.Promise;
using VornaSwagger;

namespace Vorna;

/// <summary>The player's letters, as the server last told them.</summary>
public sealed class MailData
{
    /// <summary>The letter that was opened last; 0 for none.</summary>
    public int FocusId { get; set; }

    public List<GameMailModel>? Mails { get; set; }

    public bool HasReward => Mails?.Exists(static mail => mail.hasReward) == true;

    public int NewCount => Mails?.Count(static mail => !mail.isRead && !mail.isGet) ?? 0;
}

public sealed class MailUserData : IUserData<MailData>
{
    public override int RequestRate => 30;
}

/// <summary>Letters of the house, and what lies in them.</summary>
public sealed class MailLogic : SingletonLogic<MailLogic, MailUserData>
{
    public const int MaxMail = 99;

    /// <summary>Refusals: it was received before; it is gone.</summary>
    const int ReceivedBefore = 602, Gone = 603;

    public List<GameMailModel> Mails => LogicData.Value?.Mails ?? [];

    /// <summary>The server has told them.</summary>
    public bool AreKnown => LogicData.Value?.Mails != null;

    public void RequestMailList(bool forceUpdate)
    {
        if (!LogicData.NeedUpdate && !forceUpdate)
            return;
        var request = new MailListV2ParamModel { version = Version(GameConfigs.InsideVersion), limitNum = MaxMail, languageId = LocalizationManager.LanguageId };
        VornaSwaggerApi.MailList(request).Then(mails =>
        {
            LogicData.Value ??= new MailData();
            LogicData.Value!.Mails = mails ?? [];
        });
    }

    /// <summary>The server reads four numbers.</summary>
    public static string Version(string version) => version.Split('.').Length == 3 ? $"{version}.0" : version;

    static EditMailParamModel Meant(bool isAll, IReadOnlyList<GameMailModel> mails) => isAll
        ? new() { mailIds = [.. mails.Select(static mail => mail.id)] }
        : new() { mailId = mails.Count > 0 ? mails[0].id : 0 };

    public void RequestReadMail(bool isAll, params IReadOnlyList<GameMailModel> mails) => VornaSwaggerApi.ReadMail(Meant(isAll, mails)).Then(_ =>
    {
        foreach (var mail in AlsoRenewed(mails))
            mail.isRead = true;
    });

    public void RequestDeleteMail(bool isAll, params IReadOnlyList<GameMailModel> mails) => VornaSwaggerApi.DeleteMail(Meant(isAll, mails)).Then(_ =>
    {
        var gone = Allowed(isAll, mails);
        Mails.RemoveAll(mail => gone.Exists(other => other.id == mail.id));
    });

    /// <summary>The list can have been told anew while a letter was open.</summary>
    IEnumerable<GameMailModel> AlsoRenewed(IReadOnlyList<GameMailModel> mails) => mails.Concat(Mails.Where(mail => mails.Any(other => other.id == mail.id)));

    /// <summary>What is important is not thrown away or emptied unread, together with others.</summary>
    static List<GameMailModel> Allowed(bool isAll, IReadOnlyList<GameMailModel> mails)
    {
        var allowed = mails.Where(mail => !isAll || mail.isRead || !mail.IsImportant).ToList();
        if (allowed.Count < mails.Count)
            UIManager.Inst.ToastByID("ids_toast_important_mail_fail", ToastDelayType.LongDelay1);
        return allowed;
    }

    public Promise<bool, Exception> RequestReceiveMail(bool isAll, params IReadOnlyList<GameMailModel> mails) => VornaSwaggerApi.ReceiveMail(Meant(isAll, mails)).Then(_ =>
    {
        var allowed = Allowed(isAll, mails);
        ShowRewards(MailRewards.SumOf(allowed.Where(static mail => mail.hasReward).SelectMany(static mail => mail.attachmentList!)));
        foreach (var mail in AlsoRenewed(allowed))
            mail.isRead = mail.isGet = true;
    }).Catch(refusal =>
    {
        if (!int.TryParse(refusal.Message, CultureInfo.InvariantCulture, out var code) || code is not (ReceivedBefore or Gone))
            return;
        RequestMailList(true);
        if (code == Gone)
            UIManager.Inst.DestoryUIForms(UIDataMgr.UIMailDetail);
    });

    static void ShowRewards(List<RewardDetailData> rewards)
    {
        var helpers = rewards.FindAll(static reward => reward.Type == RewardDetailData.ItemType.Bingo);
        BingoMatchLogic.Inst.LogicData.SetMyPropNumInfo([.. helpers.Select(static helper => helper.Id)], [.. helpers.Select(static helper => (int)helper.Num)]);
        if (rewards.Count > 0)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGet, new UIGetData("SetMailRewardDetial", rewards));
    }
}

/// <summary>What lies in letters, each thing once with its sum.</summary>
public static class MailRewards
{
    const int SecondsOfMinute = 60;

    public static LocalAssetType KindOf(GameMailAttachmentModel thing) => RewardItems.KindOf((RewardDetailData.ItemType)thing.type);

    public static long AmountOf(GameMailAttachmentModel thing) => thing.type switch
    {
        3 => (long)thing.effectiveTime * SecondsOfMinute,
        4 or 8 or 9 or 10 or 11 or 12 or 200 or 201 => thing.count,
        _ => (long)thing.value * thing.count,
    };

    /// <summary>Coins and diamonds come before what is worn and used.</summary>
    public static List<RewardDetailData> SumOf(IEnumerable<GameMailAttachmentModel> things) => [.. things
        .Where(static thing => thing.type is not 11 || !string.IsNullOrEmpty(thing.sourceUrl))
        .GroupBy(static thing => (thing.type, thing.sourceId, Url: thing.type is 1 or 2 or 5 or 6 ? "" : thing.sourceUrl ?? ""))
        .OrderBy(static group => KindOf(group.First()))
        .Select(static group => new RewardDetailData { Type = (RewardDetailData.ItemType)group.Key.type, Id = group.Key.sourceId, Url = group.Key.Url, Num = group.Sum(AmountOf) })];
}
