using Vorna;

namespace Game.Hall.PlayerInfo;

/// <summary>The two looks of the own card: the usual one and that of VIPs.</summary>
sealed class UIInfoSet(StyleGroup card)
{
    static readonly PlayerInfoThemeBundle vip = PlayerInfoThemeBundle.Of("""
        {
          "page": ["hero-plum"], "panel": ["#FBF6FF #E6D5FF"], "card": ["#FFFFFF #F5ECFF"], "well": ["#DCC6FF"],
          "txt_title": ["#45219A"], "txt_second_title": ["#6B3BD6"], "txt_name": ["#341675"], "txt_gift_text": ["#341675"], "txt_main_name": ["#341675"],
          "txt_describe": ["#5C4A8A"], "txt_game_normal": ["#5C4A8A"], "txt_game_describe": ["#6B3BD6"], "txt_game_name": ["#341675"]
        }
        """);

    public void ChangeUI(bool isVip)
    {
        if (isVip != (card.Theme != null))
            card.Dress(isVip ? vip : null);
    }
}
