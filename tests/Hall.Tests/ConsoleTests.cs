using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>A developer breaks something on purpose, in the running game.</summary>
public sealed class ConsoleTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static void Type(string line)
    {
        Keys.Type(line);
        Keys.Press("Return");
        TestApp.Run(0.1);
    }

    [Fact]
    public void He_sees_at_once_what_a_command_does()
    {
        TestClient.LogIn();
        Keys.Press("F12");
        TestApp.Until(static () => Scene.Find("Reporter") != null);
        Type("levelup");
        Assert.Contains("ExcuteCommand Success", Scene.Find("Reporter")!.FindBelow("lines")!.GetComponent<Text>()!.Content);
        Hand.Draw("console");
        Keys.Press("F12");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIUpdate));
        client.AssertNothingFailed();
    }

    [Fact]
    public void He_opens_the_editor_of_lessons_there()
    {
        TestClient.LogIn();
        Keys.Press("F12");
        TestApp.Until(static () => Scene.Find("Reporter") != null);
        Type("tutorial");
        Keys.Press("F12");
        Pointer.Tap(Hand.Part(UIDataMgr.UIMain, "m_2and4")!);
        TestApp.Run(0.5);
        Hand.Draw("editor");
        Assert.Contains("m_2and4", UITutorialRecord.Data!.HighLightObject[0], StringComparison.Ordinal);
        Keys.Press("Escape");
        TestApp.Run(0.5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UITutorialEditor));
    }
}
