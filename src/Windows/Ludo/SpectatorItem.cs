using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>One of those who watch a game.</summary>
public sealed class SpectatorItem : Component
{
    const int LongestName = 12, LongestVipName = 8;
    const float VipNameWidth = 180;

    [Bind] readonly EmojiText.EmojiText txtPlayerName = null!;
    [Bind("txtPlayerName")] readonly ChatRoom.VIPNameEffect nameEffect = null!;
    [Bind] readonly CircleImage m_head = null!;
    [Bind] readonly Image circle = null!;
    [Bind] readonly Button m_headBtn = null!;
    [Bind] readonly Node vipLogo = null!;
    [Bind("vipLogo/Text")] readonly Text vipText = null!;
    [Bind] readonly Node royal_level = null!;

    protected override void OnCreated() => m_headBtn.onClick.Add(UIManager.Inst.NotOpenYet);

    public void SetBasicInfos(PlayerShowInfo info)
    {
        var player = info.fPlayerInfo;
        var isVip = player.vipLevel2 > 0;
        circle.Fill = LudoHead.BackOf(player.Idx);
        m_head.LoadOther(player);
        nameEffect.ShowEffect(player.useSkinProto?.colorfulNickname);
        txtPlayerName.OptimizeName(player.nikeName, isVip ? LongestVipName : LongestName, true, isVip ? VipNameWidth : 0);
        royal_level.SetActive(player.nobleLevel > 0);
        vipLogo.SetActive(isVip && player.nobleLevel < 1);
        vipText.Content = $"VIP {player.vipLevel2}";
    }
}
