using Game.Hall.PlayerInfo;
using Vorna;
using Vorna.Engine;
using KickPermission = Vorna.PermissionHelper.KickPermission;

namespace ChatRoom;

/// <summary>Who somebody in the room is, and what this player may do with him.</summary>
public sealed class UIRoomPlayerCard : UIRoomCard, IOpensWith<(ClientUserModel user, PermissionHelper.KickPermission permission)>
{
    const float Tall = 1080, Low = 810;

    /// <summary>From this level in the club on, a card without a decoration of its own has that of the club.</summary>
    const int DecoratedFrom = 10;

    [Bind] readonly PlayerCard m_playerCard = null!;
    [Bind("Panel")] readonly StyleGroup styleGroup = null!;
    [Bind] readonly PlayerAdornment adornment = null!;
    [Bind] readonly Node clubDecorate = null!;

    ClientUserModel? m_userModel;
    KickPermission kickPermission;

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.RefreshPlayerCard, RefreshPlayerCard);
        Hear(EventManager.Inst.myProfileChange, ShowLooks);
        Hear(EventManager.Inst.RoomNoticeKick, OnCloseBtnDown);
        Hear(EventManager.Inst.RoomRoleChanged, ShowRights);
        Hear(EventManager.Inst.UpdateAccountVIPInfo, ShowRights);
        Hear<ClientUserModel>(EventEnum.UpdatePlayerInfo, OnUpdated);
    }

    /// <param name="arg">The person, and how well he is protected here.</param>
    public void Display((ClientUserModel user, PermissionHelper.KickPermission permission) arg)
    {
        (m_userModel, kickPermission) = arg;
        ShowRights();
        ShowLooks();
    }

    void ShowRights() => m_playerCard.InitCard(m_userModel, kickPermission, FitHeight);

    /// <summary>He has another role here, another level, or wears something else.</summary>
    void OnUpdated(ClientUserModel user)
    {
        if (user.GetUserId() != m_userModel?.GetUserId())
            return;
        m_userModel = user;
        ShowRights();
        ShowLooks();
    }

    void ShowLooks()
    {
        styleGroup.Show(m_userModel, isRoomCard: true);
        adornment.Show(m_userModel);
        clubDecorate.SetActive(m_userModel?.memberLevel >= DecoratedFrom && PageLook.Of(m_userModel, GameHall.SkinType.Decoration) == 0);
    }

    /// <summary>Without buttons for those who run the room the card is lower.</summary>
    void FitHeight(bool hasOperations) => m_panel.SizeDelta = m_panel.SizeDelta with { Y = hasOperations ? Tall : Low };

    /// <summary>He has sat down or stood up.</summary>
    void RefreshPlayerCard(long userId, bool micUp)
    {
        if (m_userModel?.GetUserId() != userId)
            return;
        m_userModel = Room.GetOnlineUserModelByUid(userId) ?? m_userModel;
        if (Seats.GetUserModelByUid(userId) == null)
            kickPermission = KickPermission.Sofa;
        ShowRights();
    }
}

public sealed class PlayerCard : Component
{
    const int Unknown = -1, LowScore = 50;

    [Bind] readonly CardHeadGroup m_cardHeadGroup = null!;
    [Bind] readonly CardGiftGroup m_cardGiftGroup = null!;
    [Bind] readonly CardOperateGroup m_cardOperateGroup = null!;
    [Bind] readonly Node m_line = null!;
    [Bind] readonly Node m_seeMySelf = null!;
    [Bind] readonly Button btn_becomeVip = null!;
    [Bind] readonly Button btn_myVip = null!;
    [Bind] readonly Button m_CreditPoints = null!;
    [Bind("m_CreditPoints/Label/Text")] readonly Text creditText = null!;

    int m_CreditScore = Unknown;
    KickPermission kickPermission;
    Action<bool> fitHeight = static _ => { };

    protected override void OnCreated()
    {
        foreach (var button in (Button[])[btn_becomeVip, btn_myVip])
            button.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam(PelmarStore.VipType.Vip2)));
        m_CreditPoints.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.CreditPoints)));
    }

    public void InitCard(ClientUserModel? userModel, KickPermission permission, Action<bool> onFit)
    {
        (fitHeight, kickPermission) = (onFit, permission);
        if (userModel == null)
        {
            m_cardHeadGroup.HideOnMicIcon();
            return;
        }
        var isMe = userModel.IsMySelf();
        m_cardHeadGroup.InitGroup(userModel);
        m_seeMySelf.SetActive(isMe);
        m_cardGiftGroup.Node.SetActive(!isMe);
        RefreshCreditScore(userModel);
        if (isMe)
        {
            btn_becomeVip.Node.SetActive(!PlayerData.Inst.IsVip());
            btn_myVip.Node.SetActive(PlayerData.Inst.IsVip());
            ShowOperations(false);
            return;
        }
        m_cardGiftGroup.InitGroup(userModel);
        RefreshOperateGroup(userModel);
    }

    void RefreshCreditScore(ClientUserModel userModel)
    {
        m_CreditScore = Unknown;
        m_CreditPoints.Node.SetActive(false);
        RoomLogic.RequestCreditScore(this, userModel.GetUserId(), reply =>
        {
            m_CreditScore = reply.Score;
            if (userModel.IsMySelf())
            {
                m_CreditPoints.Node.SetActive(true);
                creditText.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("creditscore"), reply.Score);
            }
            else
                RefreshOperateGroup(userModel);
        });
    }

    void RefreshOperateGroup(ClientUserModel userModel)
    {
        var me = RoomLogic.Inst.LogicData.userModel.Value;
        var isSeated = RoomMicLogic.Inst.LogicData.GetUserModelByUid(userModel.GetUserId()) != null;
        var own = new PermissionRole(PermissionHelper.ConvertPermissionRole(me?.GetUserRole() ?? RoomEnum.UserRoleEnum.Guest));
        var mayManage = own.CanManage(new PermissionRole(PermissionHelper.ConvertPermissionRole(userModel.GetUserRole())));
        var mayClearHearts = isSeated && kickPermission == KickPermission.None && RoomLogic.Inst.LogicData.isOwnerOrAdmin
            && RoomMicLogic.Inst.LogicData.GetCurRoomMicType() == RoomMicType.Recreation;
        ShowOperations(mayManage || mayClearHearts);
        if (mayManage)
            ShowManagement(userModel, own, isSeated);
        else
            m_cardOperateGroup.InitUserModel(userModel);
        if (mayClearHearts)
            m_cardOperateGroup.ShowClearGiftScore();
    }

    void ShowManagement(ClientUserModel userModel, PermissionRole own, bool isSeated)
    {
        if (PlayerData.Inst.IsVip())
            own.AddPermissionBuff(PermissionHelper.PermissionChanger.VIP);
        if (m_CreditScore is >= 0 and <= LowScore)
            own.AddPermissionBuff(PermissionHelper.PermissionChanger.CrenitScoreLow);
        m_cardOperateGroup.InitGroup(userModel, hideKick: !own.CanHandle(new PermissionEvent(isSeated ? KickPermission.Mic : kickPermission)));
    }

    void ShowOperations(bool isShown)
    {
        m_line.SetActive(isShown);
        m_cardOperateGroup.Node.SetActive(isShown);
        fitHeight(isShown);
    }
}
