using System.Globalization;
using Game.Hall.PlayerInfo;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>The card of a player at a table: who he is, how he plays, and whether he is heard.</summary>
public sealed class UIGamePlayerInfo : PopupUIBase, IOpensWith<BasicPlayerInfoData>
{
    const int MostLikesToday = 3;

    /// <summary>So long it waits to be seen until the hall has told what the table doesn't know of him.</summary>
    const float Patience = 0.3f;

    [Bind] readonly PlayerCover cover = null!;
    [Bind] readonly PlayerAdornment adornment = null!;
    [Bind("Panel")] readonly StyleGroup styleGroup = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly PlayerName who = null!;
    [Bind] readonly Image imgCountry = null!;
    [Bind] readonly Image gender = null!;
    [Bind("gender/icon")] readonly Image genderIcon = null!;
    [Bind] readonly Image imgConstellation = null!;
    [Bind] readonly Text txtPlayerId = null!;
    [Bind] readonly Button btnIDCopy = null!;
    [Bind] readonly EmojiText.EmojiText txtSignature = null!;
    [Bind] readonly Button btnLike = null!;
    [Bind("btnLike/txtLike")] readonly Text txtLike = null!;
    [Bind] readonly PlayerGameInfoModule games = null!;
    [Bind] readonly Node actions = null!;
    [Bind] readonly Button btnReport = null!;
    [Bind] readonly Button btnMute = null!;
    [Bind("btnMute/icon")] readonly Image muteIcon = null!;
    [Bind] readonly Button btnPrivate = null!;
    [Bind] readonly Button btnAddFriend = null!;
    [Bind] readonly Button btnDelete = null!;

    /// <summary>Takes the place of the actions on the own card.</summary>
    [Bind] readonly Node goCoinInfo = null!;
    [Bind] readonly Text txtGold = null!;
    [Bind] readonly Text txtDiamond = null!;

    BasicPlayerInfoData data = new();

    bool IsOwn => data.PlayerId == PlayerData.Inst.id;

    IPlayerInfo? Shown => IsOwn ? PlayerData.Inst.m_playershowInfo : data.PlayerInfo;

    protected override void InitComponent()
    {
        Bind(btnIDCopy, CopyId);
        Bind(btnReport, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIReport, new ReportData(data.PlayerId, data.rModule) { Name = data.PlayerInfo?.GetName() ?? "" }));
        Bind(btnLike, () => HallNet.Inst.RequestLikeOther(data.PlayerId));
        Bind(btnMute, () => OnMuteDown(!GameData.Inst.IsInMuteList(data.PlayerId)));
        Bind(btnPrivate, OnPrivateDown);
        Bind(btnDelete, () => Friendship.AskToEnd(data.PlayerId));
        Bind(btnAddFriend, () =>
        {
            HallNet.Inst.SendAddFriendMsgRequestByIdx(data.PlayerId);
            btnAddFriend.Interactable = false;
        });
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.GetWinRate, ShowWinRate);
        Hear(EventManager.Inst.LikeInfoUpdate, UpdateLikeInfo);
        Hear(EventManager.Inst.LikeOtherUpdate, OnLiked);
        Hear(EventManager.Inst.UpdatePlayerInfo, OnPlayerResponse);
        Hear(EventManager.Inst.OnFriend, ShowActions);
        Hear(EventManager.Inst.AddFriendErroy, ShowActions);
        Hear(HallNet.Inst.OnReconnectEvent, ShowActions);
        Hear(EventManager.Inst.myProfileChange, ShowPlayerInfo);
        Hear(EventManager.Inst.moneyChanged, ShowMoney);
    }

    protected override void DisPlayTween() => AppearOnceKnown();

    void AppearOnceKnown()
    {
        CancelScheduled(nameof(Appear));
        if (IsOwn || data.PlayerInfo is PlayerShowInfo)
        {
            Appear();
            return;
        }
        m_canvas.Alpha = 0;
        After(Patience, Appear);
    }

    void Appear()
    {
        CancelScheduled(nameof(Appear));
        base.DisPlayTween();
    }

    /// <summary>Whoever closes it before it could be seen doesn't see it any more.</summary>
    protected override void HideTween(Action? func)
    {
        CancelScheduled(nameof(Appear));
        if (m_canvas.Alpha > 0)
            base.HideTween(func);
        else
            Disactive(func);
    }

    public void Display(BasicPlayerInfoData arg)
    {
        data = arg;
        AppearOnceKnown();
        // What was to be thrown at somebody gives way to who he is.
        UIManager.Inst.CloseUIForms(UIDataMgr.UILDGift);
        UpdateLikeInfo(PlayerData.Inst.LikeData.GetCache(data.PlayerId) ?? new LikesInfoResponse { infoMenuIdx = data.PlayerId });
        HallNet.Inst.RequestLikeInfo(data.PlayerId);
        if (data.needFlushWinGate)
            HallNet.Inst.SendWinRateList(data.PlayerId);
        ShowActions();
        ShowMute(GameData.Inst.IsInMuteList(data.PlayerId));
        ShowPlayerInfo();
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    // What can be done

    void ShowActions()
    {
        var isFriend = GameData.Inst.IsFriend(data.PlayerId, false);
        actions.SetActive(!IsOwn);
        goCoinInfo.SetActive(IsOwn);
        btnMute.Node.SetActive(data.isShowMute);
        ShowInstead(btnPrivate, isFriend);
        btnDelete.Node.SetActive(isFriend && data.isShowDelete);
        ShowInstead(btnAddFriend, data.isShowAddFriendBtn && !isFriend);
        btnAddFriend.Interactable = !GameData.Inst.IsAsked(data.PlayerId);
    }

    void OnPrivateDown()
    {
        if (GameData.Inst.friendList.friendHash.GetValueOrDefault(data.PlayerId) is not { } friend)
            return;
        OnCloseBtnDown();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(friend));
    }

    // Who he is

    void OnPlayerResponse(PlayerShowInfo player)
    {
        if (player.Idx != data.PlayerId)
            return;
        var isAwaited = data.PlayerInfo is not PlayerShowInfo;
        data.PlayerInfo = player;
        ShowPlayerInfo();
        if (isAwaited && m_canvas.Alpha == 0)
            Appear();
    }

    void ShowPlayerInfo()
    {
        var player = Shown;
        head.Frame.Plain = $"Textures/Look/frame-{(LDGameManager.Inst.GetPlayerSitInfo(data.PlayerId) is { } seated ? LDTools.PictureName(seated.MapArea) : "plain")}";
        head.Show(player);
        if (player != null)
            who.Show(player);
        AssetLoader.GetCountryPic(PlayerData.Inst.GetCountryData(player?.GetCountry() ?? 0, 1)?.flagUrl, imgCountry);
        ShowGender(player?.GetSex() ?? 0);
        imgConstellation.Sprite = StarSigns.PictureOf(IsOwn ? PlayerData.Inst.ConstellationType : player?.GetConstellation() ?? default);
        txtPlayerId.Content = $"ID {PrettyId}";
        var signature = IsOwn ? PlayerData.Inst.Signature : player?.GetSignature();
        txtSignature.Content = string.IsNullOrEmpty(signature)
            ? LocalizationManager.GetLocalizationData(IsOwn ? "edit_signature_empty" : "signature_empty")
            : SentiChecker.Inst.ReplaceChatSenti(signature);
        ShowMoney(PlayerData.Inst.gold, PlayerData.Inst.diamond);
        ShowLooks();
        ShowGames();
    }

    void ShowMoney(long gold, long diamond)
    {
        txtGold.Content = KestroHelper.ShortSum(gold);
        txtDiamond.Content = KestroHelper.ShortSum(diamond);
    }

    void ShowLooks()
    {
        cover.Show(Shown);
        adornment.Show(Shown);
        styleGroup.Show(Shown);
    }

    void ShowGender(int sex) => GenderSign.ShowOther(gender, genderIcon, sex);

    /// <summary>The number that others see.</summary>
    long PrettyId => Shown?.GetPrettyId() is > 0 and var id ? id : data.PlayerId;

    void CopyId()
    {
        Clipboard.Text = PrettyId.ToString(CultureInfo.InvariantCulture);
        UIManager.Inst.ToastByID("ids_toast_id_copy_success", ToastDelayType.ShortDelay);
    }

    static string Number(long value) => value.ToString("N0", CultureInfo.InvariantCulture);

    // How he plays

    void ShowGames()
    {
        if (IsOwn)
            games.LoadMe();
        else
            games.LoadOther(data.PlayerInfo);
    }

    void ShowWinRate(int playerId, List<GameWinRate> rates)
    {
        if (playerId == data.PlayerId)
            ShowGames();
    }

    // Likes

    void UpdateLikeInfo(LikesInfoResponse likes)
    {
        if (likes.infoMenuIdx != data.PlayerId)
            return;
        txtLike.Content = Number(likes.likesCount);
        btnLike.Interactable = !IsOwn && likes.todayLikesCount < MostLikesToday;
    }

    void OnLiked(LikesUpdateResponse answer)
    {
        HallNet.Inst.RequestLikeInfo(data.PlayerId);
        btnLike.Node.Scale = new System.Numerics.Vector2(1.25f);
        btnLike.Node.ScaleTo(1, 0.4f).With(Eases.OutBack);
    }

    // Voice

    void OnMuteDown(bool isMuted)
    {
        LDGameManager.SetMuteStatus(data.PlayerId, isMuted);
        GameData.Inst.ChangeAndSaveMutes(isMuted, data.PlayerId);
        TellHowFar(isMuted);
        ShowMute(isMuted);
        EventManager.Invoke(EventEnum.PelmarVoiceUpdate, LDGameManager.Inst.GetPlayerSitId(data.PlayerId), !isMuted);
    }

    /// <summary>It lasts, and not only here.</summary>
    internal static void TellHowFar(bool isMuted) => UIManager.Inst.ToastByID(isMuted ? "ids_toast_muted" : "ids_toast_unblock");

    void ShowMute(bool isMuted) => muteIcon.Sprite = Pictures.Load(isMuted ? "Textures/Icons/speaker-slash-fill" : "Textures/Icons/speaker-high-fill");
}
