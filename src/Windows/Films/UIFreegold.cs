using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Coins from the house for whoever has run out of them.</summary>
public sealed class UIFreegold : PopupUIBase, IOpensWith<(int left, int total, IReadOnlyList<ReceiveReward> rewards)>
{
    const int Claim = 2, EnoughGold = 499;

    [Bind("lefttime")] readonly Text m_leftTime = null!;
    [Bind("gold/number")] readonly Text m_getvalue = null!;
    [Bind("SendBtn")] readonly Button m_claim = null!;

    protected override void InitComponent() => Bind(m_claim, OnClaim);

    /// <param name="arg">How many times are left, how many there are, and the rewards.</param>
    public void Display((int left, int total, IReadOnlyList<ReceiveReward> rewards) arg)
    {
        var (left, total, rewards) = arg;
        m_leftTime.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("ids_ui_freegoldlefttime"), left, total);
        m_getvalue.Content = rewards.FirstOrDefault(static reward => reward.itemType == ItemType.Coin)?.Count.ToString("N0", CultureInfo.InvariantCulture) ?? "";
    }

    void OnClaim()
    {
        if (PlayerData.Inst.gold > EnoughGold)
        {
            UIManager.Inst.MakeSpecifyToast("ids_toast_hasenoughgolds");
            CloseUIForm();
        }
        HallNet.Inst.RequestFreeGold(Claim);
    }
}
