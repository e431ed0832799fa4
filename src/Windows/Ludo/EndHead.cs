using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>A player in the result: head, name, prize, and the thanks of the others.</summary>
public sealed class EndHead : Component
{
    const int LikesADay = 3;
    const float RoomForTexts = 400, LikeRoom = 150, CoinRoom = 76, EscapeRoom = 70, CountTime = 0.8f;

    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly PlayerName who = null!;
    [Bind] readonly Node m_escape = null!;
    [Bind] readonly Text rewardText = null!;
    [Bind] readonly Node m_money = null!;
    [Bind] readonly Button btnLike = null!;
    [Bind("btnLike")] readonly Image likeBack = null!;
    [Bind] readonly Text txt_num = null!;

    int likes;

    public int PlayerId { get; private set; }

    protected override void OnCreated() => btnLike.onClick.Add(() => HallNet.Inst.RequestLikeOther(PlayerId));

    /// <summary>The player at this computer, or the one that is being watched.</summary>
    public static bool IsShown(GameResultInfo info) =>
        info.info?.fPlayerInfo?.Idx == (LDGameManager.Inst.IsWatching ? LDGameManager.Inst.WatchPlayerId : PlayerData.Inst.id);

    /// <param name="sensitive">Others look on: who doesn't want to be seen is not.</param>
    /// <param name="hasEscaped">The player has left his partner alone, and gets nothing.</param>
    public void SetHead(GameResultInfo info, bool sensitive, bool hasEscaped = false)
    {
        var player = info.info!.fPlayerInfo;
        var isShown = IsShown(info);
        PlayerId = player.Idx;
        var isHidden = sensitive && player.noBroadcasting;
        head.Show(info.info, isHidden);
        m_escape.SetActive(hasEscaped);
        m_money.SetActive(info.money > 0 && !hasEscaped);
        ShowMoney(info.money);
        btnLike.Node.SetActive(false);
        who.Room = RoomForName(isShown);
        if (isHidden)
            who.Show(player.SensitiveName ?? "");
        else
            who.Show(info.info);
    }

    float RoomForName(bool isShown)
    {
        var room = RoomForTexts;
        if (isShown)
            room += LikeRoom;
        if (m_escape.ActiveSelf)
            room -= EscapeRoom;
        if (m_money.ActiveSelf)
            room -= CoinRoom + TextMeasure.Width(rewardText.Content, rewardText.FontSize, rewardText.FontWeight);
        return room;
    }

    // The prize

    /// <summary>It rolls up from nothing.</summary>
    public void CountMoney(int money, float delay)
    {
        if (!m_money.ActiveSelf)
            return;
        ShowMoney(0);
        Tweens.Value(0, money, CountTime, part => ShowMoney((int)part)).With(Eases.OutQuad).After(delay).On(Node).Then(() => ShowMoney(money));
    }

    void ShowMoney(int money) => rewardText.Content = "+" + money.ToString("N0", CultureInfo.InvariantCulture);

    // Likes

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
