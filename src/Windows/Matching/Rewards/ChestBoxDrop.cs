using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>What the chest of a match can hold.</summary>
public sealed class ChestBoxDrop : DropList
{
    const float ShownTime = 5;

    [Bind] readonly Node rewards = null!;
    [Bind] readonly Node textNewBoxTipsObj = null!;

    GameHall.GameType type;
    int cost;
    bool vip;

    protected override void OnEnabled()
    {
        Hear<List<GoldCoinSkinChestModel>?>(VornaSwaggerProtocal.GoldCoinSkinChestModels, _ => ShowRewards());
        Hear<List<GoldCoinSkinChestModel>?>(VornaSwaggerProtocal.VipGoldCoinSkinChestModels, _ => ShowRewards());
    }

    public void Show(GameHall.GameType type, int cost, bool vip)
    {
        (this.type, this.cost, this.vip) = (type, cost, vip);
        Open();
        ShowRewards();
        After(ShownTime, Hide);
        ChestBoxLogic.Inst.RequestChestBoxList(vip);
    }

    /// <summary>New players have a chest of their own, whatever they play for.</summary>
    void ShowRewards()
    {
        var own = PlayerData.Inst.newAccountSkinChestModel is { isNewAccountSkinChest: true } model ? model.rewardItems ?? [] : null;
        textNewBoxTipsObj.SetActive(own != null);
        var pictures = own?.Select(static reward => (reward.rewardImageUrl, Count: $"{reward.rewardMaxCount}"))
            ?? ChestBoxLogic.Inst.GetChestBoxInfo(vip).For(type, cost)?.rewardImageUrl?.Select(static url => ((string?)url, Count: ""));
        rewards.ShowRows([.. pictures ?? []], ShowReward);
    }

    internal static void ShowReward(Node row, (string? Picture, string Count) reward)
    {
        row.Find<Image>("Icon")!.LoadUrl(reward.Picture);
        row.Find<Text>("num")!.Content = reward.Count;
    }
}
