using Vorna.Engine;

namespace Vorna.Tests;

public sealed class NetworkTestTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void The_test_measures_the_line_and_its_report_can_be_copied()
    {
        TestClient.LogIn();
        var window = UIDataMgr.UINetworkTest;
        UIManager.Inst.ShowUIForms(window, false);
        Hand.Tap(window, "m_startTestButton");
        Hand.Tap(window, "m_showReslutsButton");
        Hand.Tap(window, "m_copyReslutsButton");
        Assert.Contains("Download speed detect result:", Clipboard.Text);
        Assert.Contains("Upload speed detect result:", Clipboard.Text);
        Assert.DoesNotContain("http://", Clipboard.Text);
        Assert.DoesNotContain(GameData.Inst.m_deviceId, Clipboard.Text);
    }
}
