using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>One player's row in the result.</summary>
public sealed class UIGameEndPlayerInfo : Component
{
    const int LongestName = 16;

    [Bind] Image medal = null!;
    [Bind] Text rank = null!;
    [Bind] CircleImage m_head = null!;
    [Bind] Image circle = null!;
    [Bind] Image frame = null!;
    [Bind] Text m_nameText = null!;
    [Bind] Text rewardText = null!;
    [Bind] Node m_money = null!;
    [Bind] Button btnLike = null!;
    [Bind] Node vipLogo = null!;
    [Bind("vipLogo/Text")] Text vipText = null!;
    [Bind] Image back = null!;

    protected override void OnCreated() => btnLike.onClick.Add(() => UIManager.Inst.NotOpenYet());

    public void SetInfo(GameResultInfo info, bool sensitive)
    {
        var player = info.info!.fPlayerInfo;
        var shown = LDGameManager.Inst.IsWatching ? LDGameManager.Inst.WatchPlayerId : PlayerData.Inst.id;
        var isShown = player.Idx == shown;
        back.Style = isShown ? "row self" : "row";
        circle.Fill = LudoHead.BackOf(player.Idx);
        frame.Sprite = Pictures.Load(isShown ? "Textures/Look/frame-gold" : "Textures/Look/frame-plain");
        medal.Node.SetActive(info.rank is >= 0 and < 3);
        medal.Sprite = Pictures.Load($"Textures/Emoji/medal{Math.Clamp(info.rank, 0, 2) + 1}");
        rank.Node.SetActive(info.rank > 2);
        rank.Content = (info.rank + 1).ToString(CultureInfo.InvariantCulture);

        if (sensitive && player.noBroadcasting)
            m_head.texture = AssetLoader.GetMysteryMan();
        else
            m_head.LoadOther(player);
        m_nameText.Content = KestroHelper.OptimizeName(player.nikeName, LongestName);
        vipLogo.SetActive(player.vipLevel2 > 0);
        vipText.Content = $"VIP {player.vipLevel2}";
        m_money.SetActive(info.money > 0);
        rewardText.Content = "+" + info.money.ToString("N0", CultureInfo.InvariantCulture);
        btnLike.Node.SetActive(!isShown);
    }
}
