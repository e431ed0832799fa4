using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Points at the button that buys the cards, every now and then, until the player has understood.</summary>
public sealed class RoomBingoBetTips : BaseBehaviour
{
    const string key = "RoomBingoBetTips";
    const float checkTime = 5, Every8 = 8, showTime = 3;

    [Bind] readonly Button btn_tips_close = null!;

    string bingoId = "";

    protected override void OnCreated() => Bind(btn_tips_close, Close);

    protected override void OnEnabled() => Every(checkTime, Every8, CheckDisplay);

    protected override void OnDisabled() => btn_tips_close.Node.SetActive(false);

    /// <summary>The draw for which he could buy.</summary>
    public void Follow(long draw) => bingoId = $"{draw}";

    void CheckDisplay()
    {
        if (PlayerPrefsUtil.GetStringWithID(key, "", "_") == bingoId)
            return;
        WindowMotion.ShowFor(showTime, btn_tips_close.Node, btn_tips_close.Node);
    }

    /// <summary>Not again for this draw.</summary>
    public void Close()
    {
        PlayerPrefsUtil.SetStringWithID(key, bingoId, "_");
        WindowMotion.Show(btn_tips_close.Node, false);
    }
}
