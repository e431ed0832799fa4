using System.Globalization;

namespace VornaSwagger;

public class GameMailAttachmentModel
{
    public int gameMailId, attachmentId, type, value, sort, count, tradeType, sourceId;
    public string? sourceUrl;
    public int effectiveTime, rewardType;
}

// sendTime and overdueDateTime carry Unix seconds as decimal text.
public class GameMailModel
{
    public int id, languageId;
    public string? title, content;
    public int type;
    public string? source, sendTime;
    public bool isRead, isGet;
    public string? overdueDateTime;
    public List<GameMailAttachmentModel>? attachmentList;
    public int appType, minAppVersion, maxAppVersion, isMajor;

    public bool hasReward => !isGet && attachmentList is { Count: > 0 };

    public bool IsImportant => isMajor == 1;

    public long LongSendTime => Seconds(sendTime);

    public long LongOverdueTime => Seconds(overdueDateTime);

    /// <summary>0 when the text is no number.</summary>
    static long Seconds(string? text) =>
        long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var seconds) ? seconds : 0;
}

public class EditMailParamModel { public List<int>? mailIds; public int mailId; public string? version; }

public class MailListV2ParamModel { public string? version; public int maxId, limitNum, languageId; }
