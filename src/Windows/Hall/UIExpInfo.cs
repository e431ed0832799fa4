using Vorna.Engine;

namespace Vorna;

/// <summary>How long the boosts of the player still run: more experience, and hints at bingo. It closes by itself.</summary>
public sealed class UIExpInfo : Component
{
    const float ShownTime = 3;
    const int CheckFrames = 15;

    [Bind("exp/time")] readonly Text m_expTimeText = null!;
    [Bind("prop/time")] readonly Text m_propTimeText = null!;
    [Bind("prop/btn_add")] readonly Button m_propTimeBtn = null!;
    [Bind("prop")] readonly Node m_propObj = null!;
    [Bind] readonly Button button = null!;

    protected override void OnCreated()
    {
        button.onClick.Add(Hide);
        m_propTimeBtn.onClick.Add(BuyProp);
    }

    protected override void OnEnabled()
    {
        BingoLogic.Inst.RequestBingoProp();
        // Whoever has never played bingo has no use for its hints.
        m_propObj.SetActive(BingoMatchData.KnowsBingo);
        ShowTimes();
        Node.Scale = new(0.6f);
        Node.ScaleTo(1, 0.2f).With(Eases.OutBack);
        AfterIfSeen(ShownTime, Hide);
    }

    public void Hide() => WindowMotion.Show(Node, false);

    protected override void OnUpdate()
    {
        if (Clock.Frame % CheckFrames == 0)
            ShowTimes();
    }

    void ShowTimes()
    {
        var player = PlayerData.Inst;
        m_expTimeText.Content = player.IsDoubleExpValid ? TimeHelper.Timebackward(player.DoubleExpTimeStamp) : LocalizationManager.GetLocalizationData("hall_boost_off");
        var left = player.BingoTipLeftTime();
        m_propTimeText.Content = left < 1 ? "" : TimeHelper.TimeSpan(left, zeroText: "0");
        m_propTimeBtn.Node.SetActive(left < 1);
    }

    void BuyProp()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameProps, true);
        Hide();
    }
}
