namespace Vorna;

/// <summary>What the cards of the hall lead to.</summary>
public enum GameMode
{
    PELMARI_1v1 = 0,
    PELMARI_4P = 1,
    PELMARI_PRIVATE = 3,
    PELMARI_VIP = 7,
    PELMARI_TEAM = 9,
    BINGO_VIP = 10,
}
