using Vorna.Engine;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>Somebody taps quickly, and something else comes under his finger.</summary>
public sealed class BusyFingerTests : IDisposable
{
    readonly TestClient client = new();
    bool isAnswered;

    public BusyFingerTests() => TestClient.LogIn();

    public void Dispose() => client.Dispose();

    public enum Comes
    {
        ByItself,
        OfHisTap,
        OfTheAnswerToHisTap,
        OfAnAnswerWhileHeTapsOn,
    }

    [Theory]
    [InlineData(Comes.ByItself, false)]
    [InlineData(Comes.OfHisTap, true)]
    [InlineData(Comes.OfTheAnswerToHisTap, true)]
    [InlineData(Comes.OfAnAnswerWhileHeTapsOn, false)]
    public void What_he_has_not_asked_for_takes_no_tap_before_he_can_have_seen_it(Comes way, bool takesTap)
    {
        Open(way);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        TestApp.Run(0.3);
        TapPlaceOf(UIDataMgr.UIMsgBox, "btn_ok");
        Assert.Equal(takesTap, isAnswered);
        if (takesTap)
            return;
        Keys.Press("Escape");
        TestApp.Run(0.1);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        TestApp.Run(0.3);
        TapPlaceOf(UIDataMgr.UIMsgBox, "btn_ok");
        Assert.True(isAnswered);
    }

    void Open(Comes way)
    {
        switch (way)
        {
            case Comes.ByItself:
                FrameContext.Post(Ask);
                break;
            case Comes.OfHisTap:
                Ask();
                break;
            default:
                VornaSwaggerApi.MailList(new MailListV2ParamModel { version = "1.0.0.0", limitNum = 1, languageId = 1 }).Then(_ => Ask());
                if (way == Comes.OfAnAnswerWhileHeTapsOn)
                    Pointer.Tap(default(System.Numerics.Vector2));
                break;
        }
    }

    void Ask() => UIManager.Inst.ShowMsgBox(new MsgBoxInfo { TextValue = "ids_ui_note", FuncOK = () => isAnswered = true });

    /// <summary>As a finger does that has been there all the time.</summary>
    static void TapPlaceOf(UIData window, string part)
    {
        var place = Hand.Part(window, part)!;
        Pointer.Tap(place.LocalToWorld(place.Rect.Centre));
    }

    [Fact]
    public void What_lies_behind_a_box_that_closes_by_itself_takes_no_tap_that_was_meant_for_the_box()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMail);
        Ask();
        TestApp.Run(1);
        FrameContext.Post(static () => UIManager.Inst.CloseUIForms(UIDataMgr.UIMsgBox));
        TestApp.Run(0.3);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        TapPlaceOf(UIDataMgr.UIMail, "Close");
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMail));
        TestApp.Run(0.4);
        TapPlaceOf(UIDataMgr.UIMail, "Close");
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMail));
    }
}
