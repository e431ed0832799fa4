using Common;
using GameHallV2;
using Vorna.Engine;
using OperateResult = Common.OperateResult;
using PlayerShowInfo = GameHall.PlayerShowInfo;

namespace Vorna;

/// <summary>Pictures of friendships come with the game or from an address.</summary>
static class RelationPicture
{
    const string OfGame = "Textures/";

    public static void Show(Image image, string? address)
    {
        image.Hide();
        if (address?.StartsWith(OfGame, StringComparison.Ordinal) != true)
            image.LoadUrl(address);
        else if (Pictures.Find(address) is { } own)
            image.Show(own);
    }

    /// <summary>A chat picture fills its frame, a medal stands in it.</summary>
    public static void Show(Image image, PrivilegeConfigProto privilege)
    {
        image.Covers = privilege.Type == IntimacyPrivilegeEnum.PrivateChatBackground;
        image.KeepAspect = !image.Covers;
        Show(image, privilege.CurIconUrl);
    }

    public static string NameIn(IEnumerable<CommonMultiLanguageConfig> names) =>
        names.FirstOrDefault(static name => (int)name.languageId == LocalizationManager.LanguageId)?.Content ?? "";
}

/// <summary>How close a friend is, beside his name. A tap tells more.</summary>
public sealed class RelationInfo : Component
{
    [Bind] readonly Image imgRelation = null!;
    [Bind] readonly Text? txtRelationLv = null;
    [Bind] readonly Node? goWillDownGrade = null;
    [Bind] readonly bool showZero;
    [Bind] readonly bool hideDownGrade;

    PlayerShowInfo? _playerShowInfo;
    long player;

    protected override void OnCreated()
    {
        // Also while it isn't there: with the first level it comes.
        Hear(EventManager.Inst.RelationLvChange, OnChange);
        if (GetComponent<Graphic>() == null)
            AddComponent<TouchArea>();
        Node.GetOrAddComponent<Button>().onClick.Add(() =>
        {
            if (_playerShowInfo != null)
                UIManager.Inst.ShowUIForms(UIDataMgr.UIFriendRelation, _playerShowInfo);
        });
    }

    void OnChange(int changed)
    {
        if (changed == player)
            Load(player);
    }

    public void Load(long playerId)
    {
        player = playerId;
        _playerShowInfo = GameData.Inst.IsFriend(playerId, false) ? GameData.Inst.friendList.friendHash.GetValueOrDefault(playerId) : null;
        Node.SetActive(_playerShowInfo != null && (_playerShowInfo.intimacyLevel > 0 || showZero));
        if (Node.ActiveSelf)
            Show();
    }

    public void Show()
    {
        var level = _playerShowInfo?.intimacyLevel ?? 0;
        RelationPicture.Show(imgRelation, RelationLogic.Inst.GetRelationIcon(level));
        if (txtRelationLv != null)
            txtRelationLv.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("bond_state"), level, _playerShowInfo?.intimacyExp ?? 0);
        goWillDownGrade?.SetActive(!hideDownGrade && _playerShowInfo?.IsWarnWillDowngrade == true);
    }
}

/// <summary>A way to become closer, and how far the two have come with it.</summary>
public sealed record RelationTaskInfo(IntimacyAddConfigProto Config, int Num)
{
    public bool IsDone => Config.Limit > 0 && Num >= Config.Limit;
}

/// <summary>What two friends are to each other, how they become closer, and what it brings.</summary>
public sealed class UIFriendRelation : PopupUIBase, IOpensWith<PlayerShowInfo>
{
    [Bind("Panel/plate/Title")] readonly Text txtTitle = null!;
    [Bind] readonly HeadInfo headMe = null!;
    [Bind] readonly HeadInfo headOther = null!;
    [Bind] readonly PlayerName txtNameMe = null!;
    [Bind] readonly PlayerName txtNameOther = null!;
    [Bind] readonly Image imgRelationState = null!;
    [Bind("relationNum/text")] readonly Text txtRelationNum = null!;
    [Bind] readonly Text txtCurLv = null!;
    [Bind] readonly Text txtNextLv = null!;
    [Bind("progress/text")] readonly Text txtProgress = null!;
    [Bind("progress/bar")] readonly Image sliderRelationExp = null!;
    [Bind] readonly Node goWillDownGradeTips = null!;
    [Bind] readonly Node goMission = null!;
    [Bind] readonly Node rtMissionNode = null!;
    [Bind] readonly Node rtRuleNode = null!;
    [Bind] readonly Node rtPrivilegeNode = null!;
    [Bind] readonly Text txtDecRule = null!;

    PlayerShowInfo _otherPlayer = new();
    IntimacyInfoResponse? _data;
    bool _isFriend;

    static RelationLogic Relations => RelationLogic.Inst;

    protected override void RegisterEvents()
    {
        Hear<IntimacyInfoResponse>(nameof(MessageTypeV2.IntimacyInfoCmd), OnReceiveRelationInfo);
        Hear(EventManager.Inst.RelationLvChange, OnChange);
        Hear(EventManager.Inst.OnFriend, OnFriends);
    }

    /// <summary>He can have another name now, or be no friend any more.</summary>
    void OnFriends()
    {
        var friend = GameData.Inst.GetGameFriendById(_otherPlayer.Idx);
        if (friend != _otherPlayer)
            Show(friend ?? _otherPlayer);
    }

    void OnChange(int player)
    {
        if (player == _otherPlayer.Idx)
            AskAgain();
    }

    public void Display(PlayerShowInfo arg) => Show(arg);

    void Show(PlayerShowInfo other)
    {
        _isFriend = GameData.Inst.IsFriend(other.Idx, false);
        if (!_isFriend || other.Idx != _otherPlayer.Idx)
            _data = null;
        _otherPlayer = other;
        LoadAll();
    }

    protected override void Ask()
    {
        if (_isFriend)
            Relations.RequestRelationInfo(_otherPlayer.Idx);
    }

    /// <summary>An answer can be about the friend of before.</summary>
    void OnReceiveRelationInfo(IntimacyInfoResponse res)
    {
        if (res.Result != OperateResult.Success || res.Idx1 != _otherPlayer.Idx && res.Idx2 != _otherPlayer.Idx)
            return;
        _data = res;
        // Each list of friends brings new cards.
        _otherPlayer = GameData.Inst.GetGameFriendById(_otherPlayer.Idx) ?? _otherPlayer;
        _otherPlayer.intimacyExp = (int)res.intimacyExp;
        LoadAll();
    }

    void LoadAll()
    {
        LoadFriend();
        LoadRelation();
        LoadTask();
        LoadPrivilege();
    }

    void LoadFriend()
    {
        txtTitle.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("relation_title"), KestroHelper.OptimizeName(_otherPlayer.nikeName ?? "", 14, true));
        headOther.Show(_otherPlayer);
        txtNameOther.Show(_otherPlayer);
        headMe.ShowMe();
        if (PlayerData.Inst.m_playershowInfo is { } own)
            txtNameMe.Show(own);
    }

    static string Level(int level) => TextFormat.Fill(LocalizationManager.GetLocalizationData("bond_level"), level);

    void LoadRelation()
    {
        var level = !_isFriend ? 0 : _data?.intimacyLevel ?? _otherPlayer.intimacyLevel;
        var points = !_isFriend ? 0 : _data?.intimacyExp ?? _otherPlayer.intimacyExp;
        RelationPicture.Show(imgRelationState, Relations.GetRelationIcon(Math.Max(1, level)));
        txtRelationNum.Content = txtCurLv.Content = Level(level);
        txtNextLv.Content = Relations.IsMaxLv(level) ? LocalizationManager.GetLocalizationData("bond_max") : Level(level + 1);
        var limit = Relations.GetNextLevelExp(level);
        txtProgress.Content = $"{Math.Min(points, limit):N0} / {limit:N0}";
        sliderRelationExp.FillAmount = limit > 0 ? Math.Clamp((float)points / limit, 0, 1) : 0;
        goWillDownGradeTips.SetActive(_isFriend && _otherPlayer.IsWarnWillDowngrade);
    }

    void LoadTask()
    {
        var tasks = _isFriend ? GetCurrentShowTasks() : null;
        if (tasks == null)
        {
            goMission.SetActive(false);
            return;
        }
        WindowMotion.Show(goMission, true);
        txtDecRule.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("relation_rule5"), _data!.intimacyDecMinDay);
        rtMissionNode.AddChildsMtp(rtMissionNode[0], tasks, static (row, task, _) => row.GetComponent<RelationMissionItem>()!.Load(task));
        rtRuleNode.AddChildsMtp(rtRuleNode[0], tasks, static (row, task, _) => row.GetComponent<RelationTaskRuleItem>()!.Load(task));
    }

    /// <summary>Of tasks that follow each other the first that is not done stands for all.</summary>
    public List<RelationTaskInfo>? GetCurrentShowTasks()
    {
        if (_data is not { } data)
            return null;
        List<RelationTaskInfo> all = [.. data.Configs.Select(config => new RelationTaskInfo(config, data.Tasks.Find(task => task.Type == config.Type)?.Num ?? 0))];
        return [.. all.Where(static task => task.Config.parentType == IntimacyTastEnum.DefaultValue).Select(head => Current(head, all))];
    }

    static RelationTaskInfo Current(RelationTaskInfo head, List<RelationTaskInfo> all)
    {
        var (task, left) = (head, all.Count);
        while (task.IsDone && left-- > 0)
        {
            if (all.Find(next => next.Config.parentType == head.Config.Type && next.Config.lastType == task.Config.Type) is not { } next)
                return head;
            task = next;
        }
        return task;
    }

    void LoadPrivilege()
    {
        var level = _data?.intimacyLevel ?? (_isFriend ? _otherPlayer.intimacyLevel : 0);
        var own = Relations.GetLvPrivileges(level) ?? [];
        rtPrivilegeNode.AddChildsMtp(rtPrivilegeNode[0], Relations.LogicData.BasePrivilegeConfigs, (cell, plain, _) =>
            cell.GetComponent<RelationPrivilegeItem>()!.Load(level, own.Find(privilege => privilege.Type == plain.Type) ?? plain, own.TrueForAll(privilege => privilege.Type != plain.Type)));
    }
}

public sealed class RelationMissionItem : Component
{
    [Bind] readonly Text txtTitle = null!;
    [Bind] readonly Text txtProgress = null!;
    [Bind] readonly Image picture = null!;
    [Bind("sliderProgress/bar")] readonly Image goFill = null!;

    public void Load(RelationTaskInfo task)
    {
        txtTitle.Content = Text.Literal(RelationPicture.NameIn(task.Config.Names));
        txtProgress.Content = $"{task.Num} / {(task.Config.Limit < 1 ? "∞" : $"{task.Config.Limit}")}";
        goFill.FillAmount = task.Config.Limit < 1 ? 0 : Math.Clamp((float)task.Num / task.Config.Limit, 0, 1);
        picture.Sprite = Pictures.Load(task.Config.Type switch
        {
            IntimacyTastEnum.PlayTogether or IntimacyTastEnum.ContinuousPlayTogetherDays => "Textures/Look/dice-5",
            IntimacyTastEnum.PrivateChat or IntimacyTastEnum.ContinuousPrivateChatDays => "Textures/Emoji/speech",
            _ => "Textures/Emoji/gift",
        });
    }
}

public sealed class RelationTaskRuleItem : Component
{
    [Bind] readonly Text txtDes = null!;
    [Bind] readonly Text txtIncNum = null!;

    public void Load(RelationTaskInfo task)
    {
        txtDes.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(task.Config.Type switch
        {
            IntimacyTastEnum.PlayTogether or IntimacyTastEnum.ContinuousPlayTogetherDays => "bond_for_game",
            IntimacyTastEnum.PrivateChat or IntimacyTastEnum.ContinuousPrivateChatDays => "bond_for_talk",
            _ => "bond_for_gift",
        }), task.Config.baseNum);
        txtIncNum.Content = $"+{task.Config.intimacyNum}";
    }
}

public sealed class RelationPrivilegeItem : Component
{
    /// <summary>What the two don't have yet.</summary>
    const float Faint = 0.35f;

    [Bind] readonly Image imgIcon = null!;
    [Bind] readonly Text txtPrivilege = null!;
    [Bind] readonly Node locked = null!;

    PrivilegeConfigProto privilege = new();
    int _curLv;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIRelationPrivilege, ((int)privilege.Type, _curLv)));

    public void Load(int lv, PrivilegeConfigProto config, bool isLocked)
    {
        (_curLv, privilege) = (lv, config);
        RelationPicture.Show(imgIcon, config);
        txtPrivilege.Content = Text.Literal(RelationPicture.NameIn(config.Names));
        locked.SetActive(isLocked);
        GetComponent<Image>()!.Style = isLocked ? "well" : "card";
        imgIcon.Node.GetOrAddComponent<AlphaGroup>().Alpha = isLocked ? Faint : 1;
        txtPrivilege.Color = StyleSheet.Colour(isLocked ? "ink-faint" : "ink");
    }
}

/// <summary>Tells of a friendship that has another level now.</summary>
public sealed class UIRelationLvChange : PopupUIBase, IOpensWith<RelationLvChangeData>
{
    [Bind("Panel/plate/Title")] readonly Text title = null!;
    [Bind] readonly Node goPlayerInfo = null!;
    [Bind] readonly HeadInfo headMe = null!;
    [Bind] readonly HeadInfo headOther = null!;
    [Bind] readonly Image imgRelationIcon = null!;
    [Bind] readonly Text heading = null!;
    [Bind] readonly Text content = null!;
    [Bind] readonly Node rewardNode = null!;
    [Bind] readonly Button btnConfirm = null!;
    [Bind("btnConfirm/Label/Text")] readonly Text confirm = null!;
    [Bind] readonly Button btnDailyRemind = null!;
    [Bind] readonly Node goCheck = null!;

    RelationLvChangeData? _data;

    static RelationLogic Relations => RelationLogic.Inst;

    protected override void InitComponent()
    {
        AddClick(btnConfirm, () =>
        {
            if (Relations.IsTodayNoNeedRemindUpGradePop)
                Relations.RelationLvChangePopStop();
            CloseUIForm();
        });
        AddClick(btnDailyRemind, () =>
        {
            Relations.SaveTodayRemind(Relations.IsTodayNoNeedRemindUpGradePop);
            goCheck.SetActive(Relations.IsTodayNoNeedRemindUpGradePop);
        });
    }

    protected override void RegisterEvents() => Hear<IntimacyLevelConfigResponse>(nameof(MessageTypeV2.IntimacyLevelConfigCmd), _ => Load());

    public void Display(RelationLvChangeData arg)
    {
        _data = arg;
        Load();
    }

    void Load()
    {
        if (_data is not { } change)
            return;
        var isUp = change.ChangeType == RelationChangeEnum.Up;
        title.Key = isUp ? "bond_closer" : "bond_time_for_game";
        confirm.Key = isUp ? "bond_wonderful" : "ok";
        btnConfirm.GetComponent<Image>()!.Style = isUp ? "btn saffron" : "btn lagoon";
        btnDailyRemind.Node.SetActive(isUp);
        goCheck.SetActive(Relations.IsTodayNoNeedRemindUpGradePop);
        goPlayerInfo.SetActive(!change.IsMulti);
        headMe.ShowMe();
        headOther.Show(change.PlayerInfo);
        RelationPicture.Show(imgRelationIcon, Relations.GetRelationIcon(change.CurLv));
        heading.Content = change.IsMulti ? LocalizationManager.GetLocalizationData("bond_several_fell") : TextFormat.Fill(
            LocalizationManager.GetLocalizationData(isUp ? "bond_up_with" : "bond_down_with"), change.CurLv, KestroHelper.OptimizeName(change.PlayerInfo?.nikeName ?? "", 12, true));
        var rewards = isUp ? RewardsOf(change) : [];
        content.Key = !isUp ? "bond_do_something" : rewards.Count > 0 ? "bond_something_new" : "bond_go_on";
        rewardNode.SetActive(rewards.Count > 0);
        rewardNode.AddChildsMtp(rewardNode[0], rewards, static (cell, privilege, _) =>
        {
            RelationPicture.Show(cell.FindBelow("ImgIcon")!.GetComponent<Image>()!, privilege);
            cell.Find("name")!.GetComponent<Text>()!.Content = Text.Literal(RelationPicture.NameIn(privilege.Names));
        });
    }

    /// <summary>Medals count only when the server has given them.</summary>
    static List<PrivilegeConfigProto> RewardsOf(RelationLvChangeData change) => [.. (Relations.GetLvPrivileges(change.CurLv) ?? [])
        .Where(privilege => privilege.Type != IntimacyPrivilegeEnum.Medal || change.Info?.displayMedalIds?.Contains(privilege.rewardId) == true)];
}

/// <summary>A quiet notice that slides in from above, and calls the next one when it leaves.</summary>
public abstract class RelationReminder : PopupUIBase, IOpensWith<RelationWillChangeData>
{
    [Bind] readonly NotificationMessage notificationMessage = null!;
    [Bind] readonly Button btnCancel = null!;
    [Bind] readonly Button btnConfirm = null!;
    [Bind] protected readonly Text txtContent = null!;

    protected RelationWillChangeData? _data { get; private set; }

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.PopUp, UIFormShowMode.Normal, UIFormLucenyType.None);

    protected override void InitComponent()
    {
        AddClick(btnCancel, notificationMessage.HideNotificationY);
        AddClick(btnConfirm, () =>
        {
            if (!notificationMessage.CanOperator)
                return;
            Confirm();
            notificationMessage.HideNotificationY();
        });
    }

    public void Display(RelationWillChangeData arg)
    {
        _data = arg;
        Load(arg);
        notificationMessage.Init(() =>
        {
            if (!IsDestroyed)
                CloseUIForm();
        });
    }

    protected abstract void Load(RelationWillChangeData data);

    protected abstract void Confirm();

    /// <summary>The next one can come in the same window, and ends its way out then.</summary>
    protected override void BeforeClose() => NotifyMessageSequenceLogic.Inst.ContinueSequence();
}

/// <summary>Several friendships are about to grow.</summary>
public sealed class UIRemindRelationWillChangeMuti : RelationReminder
{
    protected override void Load(RelationWillChangeData data) => txtContent.Key = "bond_several_near";

    protected override void Confirm()
    {
        if (UIManager.Inst.ExistUI(UIDataMgr.UINavBar))
            UIManager.Inst.ShowUIForms(UIDataMgr.UINavBar, MainType.SOCIAL);
    }
}

/// <summary>A friendship is about to grow.</summary>
public sealed class UIRemindRelationWillChangeSingle : RelationReminder
{
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Text txtName = null!;
    [Bind] readonly Image imgStateIcon = null!;

    protected override void Load(RelationWillChangeData data)
    {
        var friend = data.PlayerInfo;
        head.Show(friend);
        txtName.Content = Text.Literal(KestroHelper.OptimizeName(friend?.nikeName ?? "", 10, true));
        RelationPicture.Show(imgStateIcon, RelationLogic.Inst.GetRelationIcon(friend?.intimacyLevel ?? 0));
        txtContent.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("bond_near"), Math.Max(0, RelationLogic.Inst.GetNextLevelExp(friend?.intimacyLevel ?? 0) - data.RelationNum));
    }

    protected override void Confirm()
    {
        if (_data?.PlayerInfo is { } friend && GameData.Inst.IsFriend(friend.Idx, false))
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(friend));
    }
}
