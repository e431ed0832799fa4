using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>Somebody who plays the same round. A tap opens his card, and a heart is for him.</summary>
public sealed class BingoRankItemWidget : Component
{
    const int Medals = 3, LongestName = 14;

    [Bind] readonly Image medal = null!;
    [Bind] readonly Text txtRank = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly EmojiText.EmojiText txtName = null!;
    [Bind("txtName")] readonly ChatRoom.VIPNameEffect nameEffect = null!;
    [Bind] readonly Button player = null!;
    [Bind] readonly Button btnLike = null!;
    [Bind("btnLike/heart")] readonly Image heart = null!;
    [Bind("btnLike/likes")] readonly Text likes = null!;

    int id;

    protected override void OnCreated()
    {
        player.onClick.Add(OpenCard);
        btnLike.onClick.Add(() => HallNet.Inst.RequestLikeOther(id));
    }

    public void Init(UIBingo.RankInfo rank)
    {
        id = rank.PlayerInfo.Idx;
        medal.Node.SetActive(rank.Rank is >= 1 and <= Medals);
        if (medal.Node.ActiveSelf)
            medal.Sprite = Pictures.Load($"Textures/Emoji/medal{rank.Rank}");
        txtRank.Content = rank.Rank < 1 ? "–" : medal.Node.ActiveSelf ? "" : rank.Rank.ToString(CultureInfo.InvariantCulture);
        head.Show(id, rank.PlayerInfo.faceUrl, rank.PlayerInfo.faceId, rank.PlayerInfo.GifAtlasInfo);
        txtName.OptimizeName(rank.PlayerInfo.nikeName, LongestName);
        nameEffect.ShowEffect(rank.PlayerInfo.useSkinProto?.colorfulNickname);
        UpdateLike();
    }

    /// <summary>The card of the games, from which no long way leads away from the round.</summary>
    void OpenCard() => Game.GameHallMgr.Inst?.GameInfoMgr?.ShowPlayerInfo(new BasicPlayerInfoData
    {
        PlayerId = id,
        isShowAddFriendBtn = id != PlayerData.Inst.id,
        isShowMute = id != PlayerData.Inst.id,
        PlayerInfoStyle = PlayerInfoStyle.Game,
        rModule = ReportModule.GAME,
    }, false);

    /// <param name="liked">Who has just got a heart.</param>
    public void UpdateLike(int liked = 0)
    {
        var today = PlayerData.Inst.LikeData.GetCache(id)?.todayLikesCount ?? 0;
        likes.Content = today.ToString(CultureInfo.InvariantCulture);
        btnLike.Interactable = today < ConstValue.LIKE_LIMIT_TIMES;
        btnLike.Node.SetActive(id != PlayerData.Inst.id);
        heart.Color = StyleSheet.Colour(today > 0 ? "rose" : "ink-faint");
        if (liked != id)
            return;
        heart.Node.Scale = new(1.7f);
        heart.Node.ScaleTo(1, 0.5f).With(Eases.OutBack);
    }
}
