using System.Globalization;

namespace VornaSwagger;

public partial class GameMailModel
{
    public bool hasReward => !isGet && attachmentList is { Count: > 0 };

    public bool IsImportant => isMajor == 1;

    public long LongSendTime => Seconds(sendTime);

    public long LongOverdueTime => Seconds(overdueDateTime);

    /// <summary>0 when the text is no number.</summary>
    static long Seconds(string? text) =>
        long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var seconds) ? seconds : 0;
}
