using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>What the window of rewards shows. Texts are named by their keys.</summary>
public sealed class UIGetObjectData
{
    public GetObjectTitle titleType;
    public string? content, bottom_content;
    public object[]? contentFormatArgs, bottomContentFormatArgs;
    public string btnNameOK = "ok";

    /// <summary>Without it there is no second button.</summary>
    public string btnNameCancel = "";

    public List<GetObjectItem> items = [];
    public Action? ButtonOK, ButtonCancel;

    /// <summary>Asks for the balances once the rewards are there; coins, diamonds and experience do so by themselves.</summary>
    public bool FlushCurrency;

    /// <summary>After so many seconds the window closes by itself; 0 leaves it open.</summary>
    public float time;

    // One thing, large, in the place of the cards

    /// <summary>A frame, tried on at once.</summary>
    public int headFrameID;

    public Texture? mainTexture;

    /// <summary>Of the picture, when it still has to come.</summary>
    public string? url;

    /// <summary>A template that shows it in a way of its own, and what to do with its node.</summary>
    public string? blueprintPath;

    public Action<Node>? newBlueprintCallback;

    public UIGetObjectData()
    {
    }

    public UIGetObjectData(IEnumerable<RewardResultModel>? rewards) => items = RewardItems.Of(rewards);

    public UIGetObjectData(IEnumerable<TravelFunRewardResultModel>? rewards) => items = RewardItems.Of(rewards);

    public UIGetObjectData(IEnumerable<Common.CommonReward> rewards) => items = RewardItems.Of(rewards);

    public UIGetObjectData(IEnumerable<GameHall.RewardDetail> rewards) => items = RewardItems.Of(rewards);

    public static List<GetObjectItem> ItemsOf(IEnumerable<TreasureInfoModel> rewards) => RewardItems.Of(rewards);
}

public enum GetObjectTitle
{
    Congratulations = 0,
    CongratulationsBox = 1,
}
