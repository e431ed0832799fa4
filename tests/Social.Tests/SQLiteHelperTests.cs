namespace Vorna.Tests;

public sealed class SQLiteHelperTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static ChatSessionRecord Session(string id) => SQLiteHelper.Inst.Query<ChatSessionRecord>(session => session.sessionId == id)!.Single();

    [Fact]
    public void Times_stand_with_a_message_when_three_minutes_have_passed_since_the_last_one()
    {
        string[] times = ["1000000", "1180000", "1180001"];
        Assert.Equal([true, false, true], times.Select(time => ChatMsgManager.Inst.IsShowTime(time, "12")));
    }

    [Fact]
    public void Texts_travel_beside_the_statement_and_come_back_as_they_were()
    {
        const string text = "Don't? '); DROP TABLE ChatSessionRecord --";
        var values = Enumerable.Repeat("?", 15).ToArray();
        SQLiteHelper.Inst.ReplaceMultiValues("ChatSessionRecord", [values], "12_7", "7_1", 0, 5, 2103, 1, text, 7, 12, 3, 0, 0, 1, 0, 0);
        Assert.Equal((text, "3", "12"), Session("12_7") is var kept ? (kept.body, kept.currentUnreadNum, kept.toPeople) : default);
        SQLiteHelper.Inst.UpdateValues("ChatSessionRecord", ["body", "status"], ["?", "0"], "sessionId", "=", "?", "new", "12_7");
        Assert.Equal(("new", "0"), Session("12_7") is var changed ? (changed.body, changed.status) : default);
        Assert.Equal(1, SQLiteHelper.Inst.DeleteValuesAND("ChatSessionRecord", ["sessionId", "type"], ["=", "="], ["?", "2103"], "12_7"));
    }

    [Fact]
    public void What_fails_in_a_transaction_leaves_nothing()
    {
        Assert.ThrowsAny<Exception>(() => SQLiteHelper.Inst.Transaction(() =>
        {
            SQLiteHelper.Inst.InsertValues("ChatMsgRecord", [.. Enumerable.Repeat("1", 11), "null"]);
            SQLiteHelper.Inst.InsertValues("ChatMsgRecord", ["too few"]);
        }));
        Assert.Empty(SQLiteHelper.Inst.Query<ChatMsgRecord>("select * from ChatMsgRecord")!);
    }
}
