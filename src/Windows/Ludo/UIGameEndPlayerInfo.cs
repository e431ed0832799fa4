using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>One player's row in the result.</summary>
public sealed class UIGameEndPlayerInfo : Component
{
    const int LongestName = 16;
    const float RoomForTexts = 400;
    const float LikeRoom = 150;
    const float VipRoom = 110;
    const float CoinRoom = 76;
    const int LikesADay = 3;
    const float CountTime = 0.8f;

    [Bind] Image medal = null!;
    [Bind] Text rank = null!;
    [Bind] CircleImage m_head = null!;
    [Bind] Image circle = null!;
    [Bind] Image frame = null!;
    [Bind] EmojiText.EmojiText m_nameText = null!;
    [Bind] Text rewardText = null!;
    [Bind] Node m_money = null!;
    [Bind] Button btnLike = null!;
    [Bind("btnLike")] Image likeBack = null!;
    [Bind] Text txt_num = null!;
    [Bind] Node vipLogo = null!;
    [Bind("vipLogo/Text")] Text vipText = null!;
    [Bind] Image back = null!;

    int likes;

    public int PlayerId { get; private set; }

    protected override void OnCreated() => btnLike.onClick.Add(() => HallNet.Inst.RequestLikeOther(PlayerId));

    public void SetInfo(GameResultInfo info, bool sensitive)
    {
        var player = info.info!.fPlayerInfo;
        PlayerId = player.Idx;
        var shown = LDGameManager.Inst.IsWatching ? LDGameManager.Inst.WatchPlayerId : PlayerData.Inst.id;
        var isShown = PlayerId == shown;
        back.Style = isShown ? "row self" : "row";
        circle.Fill = LudoHead.BackOf(PlayerId);
        frame.Sprite = Pictures.Load(isShown ? "Textures/Look/frame-gold" : "Textures/Look/frame-plain");
        medal.Node.SetActive(info.rank is >= 0 and < 3);
        medal.Sprite = Pictures.Load($"Textures/Emoji/medal{Math.Clamp(info.rank, 0, 2) + 1}");
        rank.Node.SetActive(info.rank > 2);
        rank.Content = (info.rank + 1).ToString(CultureInfo.InvariantCulture);

        if (sensitive && player.noBroadcasting)
            m_head.texture = AssetLoader.GetMysteryMan();
        else
            m_head.LoadOther(player);
        vipLogo.SetActive(player.vipLevel2 > 0);
        vipText.Content = $"VIP {player.vipLevel2}";
        m_money.SetActive(info.money > 0);
        ShowMoney(info.money);
        ShowName(player.nikeName, isShown);
        btnLike.Node.SetActive(false);
    }

    /// <summary>A long name is written smaller before it is cut.</summary>
    void ShowName(string name, bool isShown)
    {
        const float Large = 40;
        const float Small = 32;
        var room = RoomForTexts;
        if (isShown)
            room += LikeRoom;
        if (vipLogo.ActiveSelf)
            room -= VipRoom;
        if (m_money.ActiveSelf)
            room -= CoinRoom + TextMeasure.Width(rewardText.Content, rewardText.FontSize, rewardText.FontWeight);
        m_nameText.FontSize = Large;
        if (m_nameText.GetTextWidth(name) > room)
            m_nameText.FontSize = Small;
        m_nameText.OptimizeName(name, LongestName, true, room);
    }

    /// <summary>The prize rolls up from nothing.</summary>
    public void CountMoney(int money, float delay)
    {
        ShowMoney(0);
        Tweens.Value(0, money, CountTime, part => ShowMoney((int)part)).With(Eases.OutQuad).After(delay).On(Node).Then(() => ShowMoney(money));
    }

    void ShowMoney(int money) => rewardText.Content = "+" + money.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>How often the local player has liked this one today.</summary>
    public void SetLikes(int count)
    {
        likes = count;
        txt_num.Content = $"{count}/{LikesADay}";
        btnLike.Interactable = count < LikesADay;
        likeBack.Style = count < LikesADay ? "btn pink" : "btn grey";
        btnLike.Node.SetActive(true);
    }

    public void AddLike()
    {
        SetLikes(likes + 1);
        btnLike.Node.KillTweens(complete: true);
        btnLike.Node.ScaleTo(1.15f, 0.12f).Repeat(2, backAndForth: true);
    }
}
