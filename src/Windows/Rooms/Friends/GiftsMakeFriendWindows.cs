using Vorna;
using Vorna.Engine;
using Web;
using Xclient;

namespace ChatRoom;

/// <summary>Asks somebody for friendship, with a gift or without one. Opened with him.</summary>
public sealed class UIGiftsMakeFriendRequest : PopupUIBase, IOpensWith<ClientUserModel>
{
    const int ForDiamonds = 0, ForCoins = 1;

    [Bind] readonly HeadInfo me = null!;
    [Bind] readonly HeadInfo other = null!;
    [Bind] readonly Node offer = null!;
    [Bind] readonly Image giftImage = null!;
    [Bind] readonly Image money = null!;
    [Bind] readonly Text price = null!;
    [Bind] readonly Button btn_confirm = null!;
    [Bind] readonly Button btn_add_friend_only = null!;
    [Bind] readonly Button btn_refresh = null!;
    [Bind] readonly Button btn_message = null!;

    ClientUserModel? tagetUserModel;
    Prop? curProp;

    static GiftsMakeFriendLogic Logic => GiftsMakeFriendLogic.Inst;

    protected override void InitComponent()
    {
        Bind(btn_confirm, GiveAndAsk);
        Bind(btn_add_friend_only, () =>
        {
            if (!CheckFriend())
                AskForFriendship();
        });
        Bind(btn_refresh, () => Show(Logic.RefreshGift()));
        Bind(btn_message, () =>
        {
            CloseUIForm();
            if (PrivateChatData.With(tagetUserModel) is { } talk)
                UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, talk);
        });
    }

    public void Display(ClientUserModel user)
    {
        tagetUserModel = user;
        me.ShowMe();
        other.Show(user);
        ShowButtons(areFriends: false);
        offer.SetActive(Logic.LogicData.propList is { Count: > 0 });
        Show(Logic.RefreshGift());
    }

    void Show(Prop? gift)
    {
        if (gift == null)
            return;
        curProp = gift;
        btn_confirm.About = gift.Id;
        giftImage.LoadUrl(gift.Icon);
        money.Sprite = Pictures.Load(gift.GiftType == ForCoins ? "Textures/Look/coin" : "Textures/Look/gem");
        price.Content = $"{gift.Price:N0}";
    }

    void ShowButtons(bool areFriends)
    {
        btn_add_friend_only.Node.SetActive(!areFriends);
        btn_confirm.Node.SetActive(!areFriends && Logic.LogicData.propList is { Count: > 0 });
        btn_message.Node.SetActive(areFriends);
    }

    /// <summary>They can have become friends while the window was open.</summary>
    bool CheckFriend()
    {
        if (!GameData.Inst.IsFriend(tagetUserModel!.GetUserId(), true))
            return false;
        UIManager.Inst.ToastByID("alreadyfriend");
        ShowButtons(areFriends: true);
        return true;
    }

    void AskForFriendship()
    {
        HallNet.Inst.SendAddFriendMsgRequest(tagetUserModel!.GetUserPrettyId());
        CloseUIForm();
    }

    /// <summary>The wish goes out in any case.</summary>
    void GiveAndAsk()
    {
        if (curProp is not { } gift || CheckFriend())
            return;
        if (gift.GiftType is ForDiamonds or ForCoins && !PlayerData.Inst.CostMoney(gift.GiftType == ForCoins ? MoneyType.GOLD : MoneyType.DIAMOND, gift.Price, LackCurrencyTip.MsgBox, CloseUIForm))
            return;
        GiftsMakeFriendLogic.SendGift(tagetUserModel!, gift, this.WhileOpen(CloseUIForm), btn_confirm.AwaitAnswer());
        HallNet.Inst.SendAddFriendMsgRequest(tagetUserModel!.GetUserPrettyId());
    }
}

/// <summary>Somebody would like to be friends and has sent a gift with it.</summary>
public sealed class UIGiftsMakeFriendReceive : PopupUIBase, IOpensWith<AddFriendWithGiftItem>
{
    [Bind] readonly Image giftImage = null!;
    [Bind] readonly HeadInfo headInfo = null!;
    [Bind] readonly EmojiText.EmojiText who = null!;
    [Bind("Title")] readonly Text title = null!;
    [Bind] readonly Node wish = null!;
    [Bind] readonly Text worth = null!;
    [Bind] readonly Button btn_yes = null!;
    [Bind] readonly Button btn_no = null!;
    [Bind] readonly Button btn_message = null!;

    AddFriendWithGiftItem msg = new();

    /// <summary>The wish can be over, or one of the two has as many friends as he can have: only the answer says that they are friends.</summary>
    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.AddFriendErroy, ShowAnswer);
        Hear<GameHall.AddFriendResponse>(nameof(GameHall.Command.FriendAdd), _ => ShowAnswer());
    }

    void ShowAnswer() => ShowButtons(GameData.Inst.IsFriend(msg.userId, false));

    protected override void InitComponent()
    {
        Bind(btn_yes, () =>
        {
            HallNet.Inst.AgreeAddFriend((int)msg.userId, new GameHall.PlayerShowInfo { Idx = (int)msg.userId, placeId = 1, nikeName = msg.userName, faceUrl = msg.userHeadPhoto });
            btn_yes.Interactable = btn_no.Interactable = false;
        });
        Bind(btn_no, () =>
        {
            HallNet.Inst.RejectAddFriend((int)msg.userId);
            CloseUIForm();
        });
        Bind(btn_message, () =>
        {
            if (GameData.Inst.GetGameFriendById((int)msg.userId) is not { } friend)
                return;
            CloseUIForm();
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(friend) with { needShowPrivateSendGift = false });
        });
    }

    public void Display(AddFriendWithGiftItem item)
    {
        msg = item;
        // He can have said yes elsewhere since the room told of it.
        ShowButtons(item.isFriend || GameData.Inst.IsFriend(item.userId, false));
        headInfo.Show((int)item.userId, item.userHeadPhoto, item.userHeadStyle);
        who.OptimizeName(item.userName ?? "", 20, maxWidth: 640);
        giftImage.LoadUrl(item.giftUrl);
        worth.Content = $"{item.Diamond:N0}";
        GiftsMakeFriendLogic.CommitMessage(item.msgId);
        FriendRequestMarks.SetRead((int)item.userId);
    }

    void ShowButtons(bool areFriends)
    {
        btn_yes.Node.SetActive(!areFriends);
        btn_no.Node.SetActive(!areFriends);
        btn_yes.Interactable = btn_no.Interactable = true;
        btn_message.Node.SetActive(areFriends);
        wish.SetActive(!areFriends);
        title.Key = areFriends ? MessageContent_Text.Greeting : "friend_gift_new";
    }
}
