using VornaSwagger;

namespace Vorna.Tests;

public sealed class RewardWindowTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Rewards_are_shown_and_collected_also_beside_an_unknown_kind()
    {
        TestClient.LogIn();
        var collected = 0;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData(
        [
            new RewardResultModel { rewardType = (int)LocalAssetType.Coin, rewardCount = 24_000 },
            new RewardResultModel { rewardType = (int)LocalAssetType.Diamond, rewardCount = 80 },
            new RewardResultModel { rewardType = 4321, rewardCount = 1, rewardValueQuality = 3 },
        ])
        { btnNameOK = "result_collect", ButtonOK = () => collected++ });

        TestApp.Run(1.5);
        var cards = UIManager.Inst.GetUI(UIDataMgr.UIGetObject)!.Node.FindBelow("itemsObject")!;
        Assert.Equal(["+24,000", "+80", "+1"], cards.Children.Select(static card => card.FindBelow("Text")!.GetComponent<Vorna.Engine.Text>()!.Content));
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
        Assert.Equal(1, collected);
    }
}
