using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>The switches of the settings page that the server keeps.</summary>
public sealed class SettingsTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static Toggle Switch(string row) => Hand.Part(UIDataMgr.UISetting, $"{row}/switch")!.GetComponent<Toggle>()!;

    static void Open()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UISetting);
        TestClient.Settle();
    }

    /// <summary>The second tap comes before the answer to the first.</summary>
    [Theory]
    [InlineData("ShowActiveRoom")]
    [InlineData("Broadcast")]
    public void Whoever_taps_a_switch_twice_has_it_as_it_was(string row)
    {
        TestClient.LogIn();
        Open();
        var before = Switch(row).IsOn;
        Switch(row).IsOn = !before;
        Switch(row).IsOn = before;
        TestClient.Settle();
        Assert.Equal(before, Switch(row).IsOn);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UISetting);
        Open();
        Assert.Equal(before, Switch(row).IsOn);
        client.AssertNothingFailed();
    }
}
