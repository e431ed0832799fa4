using System.Globalization;
using Game.Hall.PlayerInfo;
using GameHall;
using Vorna;
using Vorna.Engine;
using PlayerShowInfo = ChessGame.PlayerShowInfo;

namespace ChatRoom;

/// <summary>The card of a player whose game the room watches: who he is, how he plays, and the way to give him something.</summary>
public sealed class UIRebroadcastPlayerCard : PopupUIBase, IOpensWith<PlayerShowInfo>
{
    const int MostLikesToday = 3, MostLikesShown = 999_999;

    [Bind] readonly HeadInfo head_info = null!;
    [Bind] readonly PlayerName who = null!;
    [Bind] readonly Image gender = null!;
    [Bind("gender/icon")] readonly Image genderIcon = null!;
    [Bind] readonly Text text_id = null!;
    [Bind("btn_like/text_like")] readonly Text text_like = null!;
    [Bind] readonly ImagesLoad images_load = null!;
    [Bind] readonly PlayerGameInfoModule games = null!;
    [Bind] readonly Button btn_like = null!;
    [Bind] readonly Button btn_send_gift = null!;
    [Bind] readonly Button btn_add_friend = null!;
    [Bind] readonly Button btn_send_message = null!;

    PlayerShowInfo? player_show_info;
    IPlayerInfo? known;

    int PlayerId => player_show_info?.fPlayerInfo.Idx ?? 0;

    protected override void InitComponent()
    {
        Bind(btn_like, () => HallNet.Inst.RequestLikeOther(PlayerId));
        Bind(btn_add_friend, () => HallNet.Inst.SendAddFriendMsgRequestByIdx(PlayerId));
        Bind(btn_send_message, WriteTo);
        Bind(btn_send_gift, GiveTo);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.GetWinRate, ShowWinRate);
        Hear(EventManager.Inst.UpdatePlayerInfo, ShowGames);
        Hear(EventManager.Inst.OnResWearedList, ShowMedals);
        Hear(EventManager.Inst.LikeInfoUpdate, ShowLikes);
        Hear(EventManager.Inst.LikeOtherUpdate, OnLiked);
        Hear(EventManager.Inst.OnFriend, ShowWays);
        Hear(EventEnum.PelmarSettle, OnCloseBtnDown);
    }

    protected override void Ask()
    {
        HallNet.Inst.SendPlayerInfoRequest(PlayerId);
        HallNet.Inst.SendWinRateList(PlayerId);
        HallNet.Inst.RequestLikeInfo(PlayerId);
        _ = MedalLogic.Inst.GetWearedMedals(PlayerId, true, true);
    }

    public void Display(PlayerShowInfo player)
    {
        player_show_info = player;
        var info = player.fPlayerInfo;
        head_info.Frame.Plain = $"Textures/Look/frame-{(LDGameManager.Inst.GetPlayerSitInfo(PlayerId) is { } seated ? LDTools.PictureName(seated.MapArea) : "plain")}";
        head_info.Show(player);
        who.Show(player);
        GenderSign.ShowOther(gender, genderIcon, info.Sex);
        text_id.Content = $"ID {(player.GetPrettyId() is > 0 and var number ? number : PlayerId)}";
        images_load.Show([]);
        games.LoadOther(known = player);
        ShowLikes(PlayerData.Inst.LikeData.GetCache(PlayerId) ?? new LikesInfoResponse { infoMenuIdx = PlayerId });
        ShowWays();
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    void ShowWays()
    {
        var isFriend = GameData.Inst.IsFriend(PlayerId, true);
        ShowInstead(btn_add_friend, !isFriend);
        ShowInstead(btn_send_message, isFriend && PlayerId != PlayerData.Inst.id);
    }

    void ShowWinRate(int player, List<GameWinRate> rates)
    {
        if (player == PlayerId)
            games.LoadOther(known);
    }

    /// <summary>The hall knows in which league he plays, the table doesn't.</summary>
    void ShowGames(GameHall.PlayerShowInfo player)
    {
        if (player.Idx == PlayerId)
            games.LoadOther(known = player);
    }

    void ShowMedals(WearedMedals medals, int player)
    {
        if (player == PlayerId)
            images_load.Show(medals.WearedList.Select(static medal => medal.imageUrl));
    }

    void ShowLikes(LikesInfoResponse likes)
    {
        if (likes.infoMenuIdx != PlayerId)
            return;
        text_like.Content = likes.likesCount > MostLikesShown ? $"{MostLikesShown}+" : likes.likesCount.ToString("N0", CultureInfo.InvariantCulture);
        btn_like.Interactable = PlayerId != PlayerData.Inst.id && likes.todayLikesCount < MostLikesToday;
    }

    void OnLiked(LikesUpdateResponse answer) => HallNet.Inst.RequestLikeInfo(PlayerId);

    void WriteTo()
    {
        if (GameData.Inst.friendList.friendHash.GetValueOrDefault(PlayerId) is not { } friend)
            return;
        OnCloseBtnDown();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(friend));
    }

    void GiveTo()
    {
        var game = LDGameManager.Inst;
        if (game.GetPlayerSitInfo(PlayerId) is not { } target)
            return;
        OnCloseBtnDown();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, new CRGiftsBroadcastData { send_target = target, playerInfos = game.GamePlayers });
    }
}
