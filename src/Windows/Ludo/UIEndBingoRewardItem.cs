using BingoGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Something that was found on the player's cards.</summary>
public sealed class UIEndBingoRewardItem : Component
{
    [Bind] readonly Image m_itemImage = null!;
    [Bind] readonly Text m_laebl = null!;

    /// <param name="index">What it is.</param>
    /// <param name="param">The address of its picture, unless the game brings one.</param>
    public void SetRewardType(int index, int num, string? param)
    {
        SetLabel(KestroHelper.OptimizeMoney(num));
        m_itemImage.Show((RewardEnum)index switch
        {
            RewardEnum.Coin => Pictures.Load("Textures/ClientIcon/coin"),
            RewardEnum.Diamond => Pictures.Load("Textures/ClientIcon/diamond"),
            RewardEnum.Exp => Pictures.Load("Textures/ClientIcon/exp"),
            _ when string.IsNullOrEmpty(param) => OfflineIconLoader.LoadIcon(OfflineIconType.BingoProp, index),
            _ => null,
        });
        if (index > (int)RewardEnum.Exp && !string.IsNullOrEmpty(param))
            m_itemImage.LoadInPlace(param, ResEnum.ActivityIcon);
    }

    public void SetLabel(string content) => m_laebl.Content = content;
}
