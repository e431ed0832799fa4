/*
 * Holds the announcement of the next season: its switches, the time in which it may be shown, and
 * a text and picture for each language. The constructor registers the fields for parsing, and
 * IsTime then checks the switch and the two times against the server's clock. Entries of
 * noticeContent are told apart by languageId.
 */
using System.Text.Json.Nodes;
using NetDataParse;

namespace Vorna;

/// <summary>The season that comes next.</summary>
public sealed class GoldPassNoticeModel : BaseData
{
    static readonly OfPlayer<GoldPassNoticeModel> _instance = new(static _ => new GoldPassNoticeModel());

    /// <summary>
    /// IsTime asks only isNoticeShow; whoever needs isNoticeEventShow has to check it himself.
    /// </summary>
    public readonly BoolData isNoticeShow = new(), isNoticeEventShow = new();
    public readonly StringData noticeBeginTime = new(), noticeEndTime = new();
    /// <summary>
    /// Server seconds. The begin belongs to the time and the end doesn't: from 100 to 200, second
    /// 100 and second 199 are in, 200 is out.
    /// </summary>
    public readonly IntData noticeBeginTimeSpan = new(), noticeEndTimeSpan = new();
    public readonly ListData<GoldPassNoticeLocalization> noticeContent = new();

    public GoldPassNoticeModel()
    {
        RegisterNumber(nameof(isNoticeShow), isNoticeShow);
        RegisterNumber(nameof(isNoticeEventShow), isNoticeEventShow);
        RegisterNumber(nameof(noticeBeginTime), noticeBeginTime);
        RegisterNumber(nameof(noticeEndTime), noticeEndTime);
        RegisterNumber(nameof(noticeBeginTimeSpan), noticeBeginTimeSpan);
        RegisterNumber(nameof(noticeEndTimeSpan), noticeEndTimeSpan);
        RegisterNumber(nameof(noticeContent), noticeContent);
    }

    public static GoldPassNoticeModel Instance => _instance.Value;

    /// <summary>Whether it is time to show it.</summary>
    public bool IsTime => isNoticeShow.Value && TimeHelper.ServerSeconds is var now && noticeBeginTimeSpan.Value <= now && now < noticeEndTimeSpan.Value;
}

public sealed class GoldPassNoticeLocalization : BaseData, IListBaseData
{
    public readonly IntData languageId = new();
    public readonly StringData content = new(), imageUrl = new();

    public GoldPassNoticeLocalization()
    {
        RegisterNumber(nameof(languageId), languageId);
        RegisterNumber(nameof(content), content);
        RegisterNumber(nameof(imageUrl), imageUrl);
    }

    public object GetValue() => languageId.Value;

    /// <summary>
    /// Compares the language alone, so a new text or picture doesn't make it another entry. A null
    /// node matches nothing.
    /// </summary>
    public bool IsEqual(JsonNode? jsonData) => jsonData?[nameof(languageId)].ToInt32() == languageId.Value;
}
