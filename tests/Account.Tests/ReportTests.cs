using Vorna.Engine;
using Vorna.LocalServer;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>A player tells those who run the game what somebody has done.</summary>
public sealed class ReportTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_report_arrives_with_its_reason_its_words_and_its_picture()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIReport, new ReportData(1234, ReportModule.ROOM) { Name = "Tomás" });
        Assert.Equal("Report Tomás", Hand.Text(UIDataMgr.UIReport, "title"));
        Assert.False(Hand.Shows(UIDataMgr.UIReport, "UNFAIRGAME"));
        Assert.False(Hand.Part(UIDataMgr.UIReport, "submit")!.GetComponent<Button>()!.Interactable);

        Hand.Type(UIDataMgr.UIReport, "input", "He swears at everybody");
        Assert.False(Hand.Part(UIDataMgr.UIReport, "submit")!.GetComponent<Button>()!.Interactable, "no reason has been chosen");
        Hand.Tap(UIDataMgr.UIReport, "reasonAbuse");
        Assert.Equal("22/120", Hand.Text(UIDataMgr.UIReport, "countlimit"));
        using var folder = new TemporaryFolder();
        var picture = Path.Combine(folder.Path, "proof.png");
        using (var seen = Painter.Picture(Scene.Current.Root, 0.5f))
        using (var png = seen.Encode(SkiaSharp.SKEncodedImageFormat.Png, 100))
            File.WriteAllBytes(picture, png.ToArray());
        GivenFiles.Dialog = (_, _) => Task.FromResult(new FileAnswer(true, picture));
        Hand.Tap(UIDataMgr.UIReport, "photo");
        Hand.See(UIDataMgr.UIReport, "showimg");
        Hand.Tap(UIDataMgr.UIReport, "submit");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UIReport));
        TestApp.Until(() => client.ServerLog.Contains("He swears at everybody"));
        Assert.Contains("reports 1234 (report 1, type 8, ", client.ServerLog);
        TestApp.Until(() => client.ServerLog.Contains("adds to report 1 (picture "));
    }

    [Fact]
    public void What_he_writes_about_somebody_stays_when_he_is_thanked_for_an_earlier_report()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIReport, new ReportData(1234, ReportModule.ROOM));
        Hand.Type(UIDataMgr.UIReport, "input", "He swears");
        Hand.Tap(UIDataMgr.UIReport, "reasonAbuse");
        client.Server.Play(static (LateAnswers late) => late.Hold(VornaSwaggerProtocal.SendReport));
        Pointer.Tap(Hand.Part(UIDataMgr.UIReport, "submit")!);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 0);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIReport);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIReport, new ReportData(5678, ReportModule.ROOM));
        client.Server.Play(static (LateAnswers late) => late.Release(VornaSwaggerProtocal.SendReport));
        TestClient.Settle();
        Assert.True(Hand.Shows(UIDataMgr.UIReport, "submit"));
    }

    [Fact]
    public void Whom_he_named_at_a_table_is_not_reported_again_with_somebody_else()
    {
        TestClient.LogIn();
        Person.SitDown(4, ChessGame.RoomType.Quick);
        TestApp.Until(static () => LDGameManager.Inst.GameState == GameState.Playing, TestApp.GameSpeed);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIReport, new ReportData(1234, ReportModule.GAME));
        Hand.Tap(UIDataMgr.UIReport, "reasonUnfairgame");
        Pointer.Tap(Hand.Part(UIDataMgr.UIReport, "members")!.GetComponentInChildren<Toggle>()!.Node);
        Assert.Single(Hand.Part(UIDataMgr.UIReport, "membersItem")!.GetComponent<UnfairGameItem>()!.GetChooseMember());
        UIManager.Inst.CloseUIForms(UIDataMgr.UIReport);

        UIManager.Inst.ShowUIForms(UIDataMgr.UIReport, new ReportData(5678, ReportModule.ROOM));
        Hand.Tap(UIDataMgr.UIReport, "reasonUnfairgame");
        Hand.Type(UIDataMgr.UIReport, "input", "He looks at the cards of others");
        Hand.Tap(UIDataMgr.UIReport, "submit");
        TestApp.Until(() => client.ServerLog.Contains("He looks at the cards"));
        Assert.Contains("reports 5678 (report", client.ServerLog);
    }

    [Fact]
    public void A_picture_that_is_chosen_after_the_report_was_closed_does_not_go_with_the_next_one()
    {
        TestClient.LogIn();
        using var folder = new TemporaryFolder();
        var picture = Path.Combine(folder.Path, "proof.png");
        Painter.Save(Scene.Current.Root, picture);
        var dialog = new TaskCompletionSource<FileAnswer>();
        GivenFiles.Dialog = (_, _) => dialog.Task;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIReport, new ReportData(1234, ReportModule.ROOM));
        Hand.Tap(UIDataMgr.UIReport, "photo");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIReport);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIReport, new ReportData(5678, ReportModule.ROOM));
        dialog.SetResult(new FileAnswer(true, picture));
        TestApp.Run(2);
        Assert.True(Hand.Shows(UIDataMgr.UIReport, "photo"));
        Assert.False(Hand.Shows(UIDataMgr.UIReport, "showimg"));
    }
}
