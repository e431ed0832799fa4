using PelmarStore;
using Vorna;
using Vorna.Engine;

namespace Game.Hall.PlayerInfo;

// What can be done from here: with the own page, or with the other player.
public sealed partial class UIPlayerInfoPage
{
    [Bind] readonly Button btnSet = null!;
    [Bind] readonly Button btnOtherSet = null!;
    [Bind] readonly Button btnMask = null!;
    [Bind] readonly Node goSet = null!;
    [Bind] readonly Button btnThemeEdit = null!;
    [Bind] readonly Button btnCover = null!;
    [Bind] readonly Button btnAdornment = null!;
    [Bind] readonly Button btnNameEffect = null!;
    [Bind] readonly Button btnCard = null!;
    [Bind] readonly Button btnBuyVip = null!;
    [Bind] readonly Button btnRoyal = null!;
    [Bind] readonly Node goOtherSet = null!;
    [Bind] readonly Button btnDeleteFriend = null!;
    [Bind] readonly Button btnBlackList = null!;
    [Bind("btnBlackList/text")] readonly Text blockText = null!;
    [Bind] readonly Button btnReport = null!;

    [Bind] readonly Node goQuickEdit = null!;
    [Bind] readonly Button btnChat = null!;
    [Bind] readonly Button btnAddFriend = null!;
    [Bind] readonly Button btnFollowRoom = null!;

    /// <summary>The player is choosing the colours of his name, and comes back to them from the store.</summary>
    bool _markedOpenNameEffectEditor;

    void BindMenus()
    {
        Bind(btnSet, () => OpenMenu(goSet));
        Bind(btnOtherSet, () => OpenMenu(goOtherSet));
        Bind(btnMask, CloseMenus);
        Lead(btnThemeEdit, UIDataMgr.UIGameTheme.With((ThemeType.PlayerInfo, SubTheme.PlayerInfoTheme)));
        Lead(btnCover, UIDataMgr.UIGameTheme.With((ThemeType.PlayerInfo, SubTheme.PlayerInfoCover)));
        Lead(btnAdornment, UIDataMgr.UIGameTheme.With((ThemeType.PlayerInfo, SubTheme.PlayerInfoAdornment)));
        Lead(btnNameEffect, UIDataMgr.UINameEffectEdit);
        Bind(btnNameEffect, OnClickNameEffect, true);
        Lead(btnCard, UIDataMgr.UIBasicInfo);
        Lead(btnRoyal, UIDataMgr.UIStoreNew.With(new StoreParam(PrivilegeTab.Royal)));
        Bind(btnBuyVip, () =>
        {
            CloseMenus();
            UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(PlayerData.Inst.CheckVip(VIPLevel.VIP3, VIPCompareType.GreaterOrEqual) ? VipType.Vip3 : VipType.Vip2));
        });
    }

    void Lead(Button button, UIOpening window)
    {
        Bind(button, () =>
        {
            CloseMenus();
            UIManager.Inst.ShowUIForms(window);
        });
    }

    void OnClickNameEffect()
    {
        CloseMenus();
        UIManager.Inst.ShowUIForms(UIDataMgr.UINameEffectEdit);
        _markedOpenNameEffectEditor = true;
    }

    void OnNameEffectClose() => _markedOpenNameEffectEditor = false;

    void BindActions()
    {
        Bind(btnDeleteFriend, OnClickDeleteFriend);
        Bind(btnBlackList, OnClickBlackList);
        Bind(btnReport, () =>
        {
            CloseMenus();
            UIManager.Inst.ShowUIForms(UIDataMgr.UIReport, new ReportData(_playerId, _basicPlayerInfoData.rModule) { Name = Shown?.GetName() ?? "" });
        });
        Bind(btnChat, () =>
        {
            if (GameData.Inst.GetGameFriendById(_playerId) is { } friend)
                UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(friend));
        });
        Bind(btnAddFriend, () =>
        {
            HallNet.Inst.SendAddFriendMsgRequestByIdx(_playerId);
            btnAddFriend.Interactable = false;
        });
        Bind(btnFollowRoom, playerStayRoomInfoModule.OnClickFollowRoom);
        playerStayRoomInfoModule.onFound.Add(ShowQuickActions);
    }

    // The menus

    void OpenMenu(Node menu)
    {
        menu.SetActive(true);
        btnMask.Node.SetActive(true);
        WindowMotion.Enter(menu, static () => { });
    }

    void CloseMenus()
    {
        goSet.SetActive(false);
        goOtherSet.SetActive(false);
        btnMask.Node.SetActive(false);
    }

    // What he is to the player

    void ShowRelation()
    {
        var isFriend = !IsMe && GameData.Inst.IsFriend(_playerId, false);
        btnSet.Node.SetActive(IsMe && goSet.Children.Any(static way => way.ActiveSelf));
        btnOtherSet.Node.SetActive(!IsMe);
        btnEditInfo.Node.SetActive(IsMe);
        pencil.SetActive(IsMe);
        playerLevelInfoModule.Node.SetActive(IsMe);
        playerRelationInfoModule.Node.SetActive(isFriend);
        playerRelationInfoModule.Load(_playerId);
        btnDeleteFriend.Node.SetActive(isFriend);
        btnAddFriend.Interactable = !GameData.Inst.IsAsked(_playerId);
        ShowBlocked();
        ShowQuickActions();
    }

    /// <summary>Only friends are told in which room he is.</summary>
    void OnFriends()
    {
        var wereFriends = playerRelationInfoModule.Node.ActiveSelf;
        ShowRelation();
        if (playerRelationInfoModule.Node.ActiveSelf != wereFriends)
            playerStayRoomInfoModule.Load(_playerId);
    }

    void ShowQuickActions()
    {
        var isFriend = GameData.Inst.IsFriend(_playerId, false);
        goQuickEdit.SetActive(!IsMe);
        ShowInstead(btnChat, isFriend);
        ShowInstead(btnAddFriend, !isFriend);
        // The buttons beside it make room for it.
        if (playerStayRoomInfoModule.IsInRoom && !btnFollowRoom.Node.ActiveSelf)
            Surprise.Note(btnFollowRoom.Node, isOther: true);
        btnFollowRoom.Node.SetActive(playerStayRoomInfoModule.IsInRoom);
        playerStayRoomInfoModule.Node.SetActive(playerStayRoomInfoModule.IsInRoom);
        besideEachOther.SetActive(playerRelationInfoModule.Node.ActiveSelf || playerStayRoomInfoModule.IsInRoom);
    }

    void OnClickDeleteFriend()
    {
        CloseMenus();
        Friendship.AskToEnd(_playerId);
    }

    void ShowBlocked() => blockText.Key = GameData.Inst.IsInMuteList(_playerId) ? "profile_unblock" : "profile_block";

    void OnClickBlackList()
    {
        if (GameData.Inst.IsInMuteList(_playerId))
            ChatRoom.RoomLogic.Unblock(_playerId);
        else
            ChatRoom.RoomLogic.Block(_playerId);
        ShowBlocked();
        CloseMenus();
    }
}
