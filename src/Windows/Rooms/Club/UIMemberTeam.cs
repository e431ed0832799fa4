using Vorna;
using Vorna.Engine;
using VornaSwagger;
using Web;
using static ChatRoom.RoomEnum;
using Status = Web.MGRoomTaskAwardStatus;

namespace ChatRoom;

/// <summary>The club of the room: the player's card, his tasks of the day or the owner's week, and the tasks of all. It can be opened on one of its tabs, 1 or 2.</summary>
public sealed class UIMemberTeam : MovePopup, IOpensWith<int?>
{
    public enum TaskType { Null = 0, DiamondGift = 1, ShareRoom = 2, MicChat = 3, ChatMessage = 4, GoHome = 5, Ad = 6 }

    public enum RoomTaskType { DiamondDetails = 51, MicChatCount = 52, ReceiveNewMember = 53, OldMemberReturn = 54, MicUpTime = 55, Ad = 56 }

    const int OfAll = 2, UnlockingLevel = 5;

    /// <summary>Below a level stands the next colour of the card.</summary>
    static readonly int[] bands = [8, 15, 20, 26, 31, 36, 41];

    /// <summary>From here on the card shines.</summary>
    const int ShiningBand = 5;

    static readonly string[] colours = ["lagoon", "lagoon", "leaf", "sky", "plum", "rose", "coral", "hero-sunset"];

    /// <summary>The names of the texts and the pictures of the member's own tasks.</summary>
    static readonly Dictionary<TaskType, string> icons = new()
    {
        [TaskType.DiamondGift] = "gift",
        [TaskType.ShareRoom] = "megaphone",
        [TaskType.MicChat] = "mic",
        [TaskType.ChatMessage] = "speech",
        [TaskType.GoHome] = "home",
        [TaskType.Ad] = "film",
    };

    [Bind] readonly Image card = null!;
    [Bind("card/head")] readonly HeadInfo head = null!;
    [Bind] readonly EmojiText.EmojiText text_player = null!;
    [Bind] readonly Image role = null!;
    [Bind] readonly Image roleIcon = null!;
    [Bind] readonly Text text_role = null!;
    [Bind] readonly Node level = null!;
    [Bind] readonly Text text_level = null!;
    [Bind] readonly Text text_score = null!;
    [Bind] readonly Text text_difference = null!;
    [Bind] readonly Text text_place = null!;
    [Bind] readonly Text text_rank = null!;
    [Bind] readonly Button GlobalRank = null!;
    [Bind] readonly Button collectTemp = null!;
    [Bind] readonly Image clubLevelBG = null!;
    [Bind] readonly TabGroup tabGroup = null!;
    [Bind("tabGroup/mine/label")] readonly Text text_own = null!;
    [Bind] readonly Node dotOwn = null!;
    [Bind] readonly Node dotAll = null!;
    [Bind] readonly Node UserTaskContent = null!;
    [Bind] readonly Node RoomTaskContent = null!;
    [Bind] readonly Button Descriptions = null!;
    [Bind("Descriptions/bubble")] readonly Node bubble = null!;
    [Bind("Descriptions/bubble/Text")] readonly Text description = null!;

    static MemberTeamLogic Logic => MemberTeamLogic.Inst;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static bool IsOwner => Room.userModel.Value?.GetUserRole() == UserRoleEnum.Owner;

    protected override void InitComponent()
    {
        Bind(m_panel.FindBelow("btn_help")!.GetComponent<Button>(), static () =>
        {
            UIFullScreenWebView.url = "memberClubRuleV2.html";
            UIManager.Inst.ShowUIForms(UIDataMgr.UIFullScreenWebView);
        });
        Bind(m_panel.FindBelow("btn_memberRank")!.GetComponent<Button>(), static () =>
        {
            UIManager.Inst.DestoryUIForms(UIDataMgr.UIMemberTeam);
            UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeamRank);
        });
        Bind(m_panel.FindBelow("btn_globalRank")!.GetComponent<Button>(), static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGlobalRoomRank));
        Bind(GlobalRank, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeamImportantEvents, UIMemberTeamImportantEvents.Weeks));
        Bind(Descriptions, () => WindowMotion.Show(Descriptions.Node, false));
        complete = AskForPoints;
    }

    protected override void RegisterEvents()
    {
        Hear(Logic.LogicData.memberGroupInfo, RefreshMemberGroupInfo);
        Hear(Logic.LogicData.taskProgress, RefreshUserTask);
        Hear(Logic.LogicData.roomTaskList, RefreshRoomTask);
        // What he does while he looks on counts at once.
        Hear(Logic.LogicData.contribAdd, _ => AskAgain());
        Hear<TutorialStepConfig>(EventEnum.TutorialStepNext, ActiveCollect);
    }

    public void Display(int? tab)
    {
        Descriptions.Node.SetActive(false);
        head.ShowMe();
        ShowName();
        text_own.Key = IsOwner ? "club_our_week" : "points_my_tasks";
        tabGroup.index = tab == OfAll ? 1 : 0;
        card.Node.SetActive(false);
        if (Logic.LogicData.memberGroupInfo.Value is { } known)
            ShowCard(known);
        AdRewardLogic.Inst.Register(AdType.ChatRoom);
    }

    protected override void RemoveEvents() => AdRewardLogic.Inst.Unregister(AdType.ChatRoom);

    protected override void Ask()
    {
        Logic.RequestMemberGroupInfo();
        if (!IsOwner)
            RoomLogic.Inst.RequestPersonalTask();
        RoomLogic.Inst.RequestRoomTask();
    }

    /// <summary>Once the sheet stands, the player can collect his part of what the club got for its last week.</summary>
    void AskForPoints()
    {
        if (UIManager.Inst.ExistUI(UIDataMgr.UIPlayerUpgrade))
            return;
        // Whoever runs the club has no tasks of his own to learn by.
        if (IsOwner || TutorialController.Inst.InTheTutorial || !TutorialController.Inst.StartTutorial(TutorialEnum.MemberCulb))
            RoomLogic.RequestIntegrateMemberSettment(Room.roomId, IntegrateTeamSettlement);
    }

    static void IntegrateTeamSettlement(RespCommunityMgInfo reply)
    {
        const int ready = 0, tooLittle = 1;
        if (!reply.Available || reply.PointsInfo is not { PointsStatus: ready or tooLittle } points)
            return;
        UIManager.Inst.ShowUIForms(points.PointsStatus == ready ? UIDataMgr.UIIntegrateTeamSettlement : UIDataMgr.UIIntegrateTeamLessSettlement, points);
    }

    /// <summary>The lesson of the club ends with a prize that can be collected, where there is one.</summary>
    void ActiveCollect(TutorialStepConfig step)
    {
        const int collects = 10206;
        var ready = step.Id == collects ? UserTaskContent.All().FirstOrDefault(static node => node is { Name: "btn_collect", ActiveInHierarchy: true }) : null;
        collectTemp.Node.SetActive(ready != null);
        if (ready != null)
        {
            (collectTemp.Node.Position, collectTemp.Node.Size) = (ready.LocalToWorld(ready.Rect.Centre), ready.Size);
            Bind(collectTemp, () =>
            {
                collectTemp.Node.SetActive(false);
                ready.GetComponent<Button>()!.onClick.Invoke();
            }, clear: true);
        }
        else if (step.Id == collects)
            After(0, TutorialController.Inst.PlayNext);
    }

    // The card

    /// <summary>A long name is smaller, so that there is room for the signs.</summary>
    void ShowName()
    {
        const float usual = 56, least = 28, room = 190;
        text_player.FontSize = usual;
        text_player.Content = PlayerData.Inst.name;
        text_player.FontSize = Math.Clamp(usual * room / Math.Max(1, text_player.PreferredWidth), least, usual);
        text_player.OptimizeName(PlayerData.Inst.name, 16, maxWidth: room + 10);
    }

    public static int GetLevelBGIndex(int level) => bands.Count(band => level >= band);

    void RefreshMemberGroupInfo(RespMemberGroupInfo? info)
    {
        if (info == null)
            return;
        ShowCard(info);
        CheckPlayerUpgrade(info.User?.levelNotices ?? [], 0);
    }

    void ShowCard(RespMemberGroupInfo info)
    {
        WindowMotion.Show(card.Node, true);
        var isOwner = info.Role == (int)UserRoleEnum.Owner;
        var user = info.User ?? new MGInfoUser();
        var band = GetLevelBGIndex(user.Level);
        card.Fill = isOwner ? "saffron" : colours[band];
        clubLevelBG.Sprite = Pictures.Load($"Textures/Look/{(isOwner || band < ShiningBand ? "petals" : "rays")}");
        role.Node.SetActive(info.Role is (int)UserRoleEnum.Owner or (int)UserRoleEnum.Admin or (int)UserRoleEnum.Member);
        (role.Style, var icon, text_role.Key) = (UserRoleEnum)info.Role switch
        {
            UserRoleEnum.Owner => ("tag saffron", "crown-simple-fill", "club_owner"),
            UserRoleEnum.Admin => ("tag blue", "shield-check-fill", "club_admin"),
            _ => ("tag green", "user-fill", "club_member"),
        };
        roleIcon.Sprite = Pictures.Load($"Textures/Icons/{icon}");
        level.SetActive(!isOwner);
        text_level.Content = Say("room_level", user.Level);
        if (isOwner && info.Owner is { } owner)
            RefreshOwner(owner);
        else
            RefreshManagerOrMember(user);
        // The owner's place is that of his club; everybody else has one in it.
        var place = info.Owner?.globalRanking ?? user.memberRanking;
        text_place.Key = info.Owner == null ? "hall_your_place" : "club_ours";
        text_rank.Content = place == 0 ? "–" : Say("club_place", place);
    }

    void RefreshOwner(MGInfoOwner owner)
    {
        text_score.Content = RoomIntegrateLogic.Plain(owner.thisWeekScore);
        text_difference.Content = Say("club_week_points", TimeHelper.OwnDateTime(owner.lastUpdate, "HH:mm"));
        RefreshOwnerTask(owner.Scores);
    }

    void RefreshManagerOrMember(MGInfoUser user)
    {
        text_score.Content = RoomIntegrateLogic.Plain(user.Score);
        text_difference.Content = user.Difference == 0 ? Say("have_highest_level") : Say("level_up_contribution_point", RoomIntegrateLogic.Plain(user.Difference), user.Level + 1);
    }

    /// <summary>The levels that he has reached since, one after the other.</summary>
    static void CheckPlayerUpgrade(int[] notices, int index)
    {
        if (index >= notices.Length || UIManager.Inst.ExistUI(UIDataMgr.UIPlayerUpgrade))
            return;
        var reached = notices[index];
        UIPlayerUpgrade.level = reached;
        UIPlayerUpgrade.OnConfirmClickEvent = () => CheckPlayerUpgrade(notices, index + 1);
        UIPlayerUpgrade.animationType = reached == UnlockingLevel ? UIPlayerUpgrade.AnimationType.Animation1 : UIPlayerUpgrade.AnimationType.Animation2;
        if (reached == UnlockingLevel)
            UIPlayerUpgrade.content = Say("member_level_unlock");
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIH5RulePopUp);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerUpgrade);
        MemberTeamLogic.PlayerUpgradeConfirm(reached);
        Room.userModel.Value?.memberLevel = reached;
    }

    // Tasks

    /// <summary>The first ones come softly to a sheet that stands there already.</summary>
    static void ShowTasks<T>(Node content, IReadOnlyList<T> tasks, Action<Node, T> show)
    {
        if (!content.Children.Any(static row => row.ActiveSelf))
            WindowMotion.Fade(content.GetOrAddComponent<AlphaGroup>(), 0, 1, WindowMotion.DimTime);
        content.ShowRows(tasks, show);
    }

    void RefreshOwnerTask(List<MGDailyTaskScore> scores) => ShowTasks(UserTaskContent, [.. icons.Keys], (node, type) =>
    {
        var row = node.GetComponent<ClubTaskRow>()!;
        row.Show(Say($"club_week_{(int)type}"), Say($"club_week_line_{(int)type}"), icons[type]);
        row.ShowNumber(RoomIntegrateLogic.Plain(scores.Find(score => score.Type == (int)type)?.Score ?? 0));
    });

    void RefreshUserTask(List<MGDailyTaskProgress>? tasks)
    {
        if (tasks == null || IsOwner)
            return;
        dotOwn.SetActive(tasks.Exists(static task => task.Award?.Status == Status.Available));
        ShowTasks(UserTaskContent, tasks.FindAll(static task => icons.ContainsKey((TaskType)task.Type)), static (node, task) =>
        {
            var row = node.GetComponent<ClubTaskRow>()!;
            row.Show(Say($"club_task_{task.Type}"), Say($"club_task_line_{task.Type}", task.Score), icons[(TaskType)task.Type]);
            row.ShowActivity(task.Award?.ActivityScore ?? 0, task.Award?.Status ?? Status.Unavailable);
            if (task.Complete >= task.Limit)
                row.ShowAward(task.Award?.Status ?? Status.Taken, () => Logic.RequestRoomTaskAward(task.Type, task.Award!.Stage, null));
            else if (task.Type == (int)TaskType.Ad)
                row.ShowFilm(Watch);
            else
                row.ShowNumber($"{task.Complete}/{task.Limit}");
        });
    }

    static void Watch() => AdRewardLogic.Inst.PlayAdvert(AdType.ChatRoom, static _ => RoomLogic.Inst.RequestPersonalTask(), new KeyValueParam { Key = "RoomId", Value = $"{Room.roomId}" });

    void RefreshRoomTask(List<MGRoomTaskProgress>? tasks)
    {
        if (tasks == null)
            return;
        var shown = tasks.FindAll(static task => Enum.IsDefined((RoomTaskType)task.TaskType) && task.StageInfoes.Count > 0);
        dotAll.SetActive(shown.Exists(static task => StageOf(task).Status == Status.Available));
        ShowTasks(RoomTaskContent, shown, (node, task) =>
        {
            var (row, stage) = (node.GetComponent<ClubTaskRow>()!, StageOf(task));
            row.Show(Say($"club_all_{task.TaskType}", RoomIntegrateLogic.Plain(stage.Stage)), Say("ct_detail", stage.Score), null);
            row.ShowPrize(stage.Award, place => ShowDescriptions(place, stage.Award?.Desc2));
            row.ShowActivity(stage.ActivityScore, stage.Status);
            if (stage.Status == Status.Unavailable)
                row.ShowNumber($"{Math.Min(task.Complete, stage.Stage)}/{stage.Stage}");
            else
                row.ShowAward(stage.Status, () => Logic.RequestRoomTaskAward(task.TaskType, stage.StageId, null));
        });
    }

    /// <summary>The first stage whose prize he has not taken yet, or else the last one.</summary>
    static MGRoomTaskStage StageOf(MGRoomTaskProgress task) => task.StageInfoes.Find(static stage => stage.Status != Status.Taken) ?? task.StageInfoes[^1];

    public void ShowDescriptions(Node place, string? text)
    {
        if (string.IsNullOrEmpty(text))
            return;
        description.Content = Text.Literal(text);
        WindowMotion.Show(Descriptions.Node, true, bubble);
        bubble.Position = place.Position;
    }
}

/// <summary>A task of the club: what it is, what it brings, and how far it has come.</summary>
public sealed class ClubTaskRow : Component
{
    [Bind] readonly Image img_icon = null!;
    [Bind] readonly Button prize = null!;
    [Bind] readonly Text text_name = null!;
    [Bind] readonly UIActiveTaskItem points = null!;
    [Bind] readonly Text text_description = null!;
    [Bind] readonly Text text_data = null!;
    [Bind] readonly Button btn_collect = null!;
    [Bind] readonly Button btn_click = null!;
    [Bind] readonly Node img_completed = null!;

    public void Show(string name, string about, string? icon)
    {
        text_name.Content = name;
        text_description.Content = about;
        if (icon != null)
            img_icon.Sprite = Pictures.Load($"Textures/Emoji/{icon}");
        prize.Interactable = false;
        points.UpdateInfo(Status.Unavailable, 0);
        ShowEnd(null);
    }

    void ShowEnd(Node? end)
    {
        foreach (var node in (Node[])[text_data.Node, btn_collect.Node, btn_click.Node, img_completed])
            node.SetActive(node == end);
    }

    /// <summary>What lies in it is told by a tap.</summary>
    public void ShowPrize(GoodsItem? award, Action<Node> tell)
    {
        img_icon.LoadUrl(award?.ImgUrl);
        prize.Interactable = true;
        prize.AddClick(() => tell(prize.Node), true);
    }

    public void ShowActivity(int activity, Status status) => points.UpdateInfo(status, activity);

    public void ShowNumber(string number)
    {
        text_data.Content = number;
        ShowEnd(text_data.Node);
    }

    public void ShowAward(Status status, Action collect)
    {
        ShowEnd(status == Status.Available ? btn_collect.Node : img_completed);
        btn_collect.AddClick(collect, true);
    }

    public void ShowFilm(Action watch)
    {
        ShowEnd(btn_click.Node);
        btn_click.AddClick(watch, true);
    }
}

/// <summary>The activity that a task brings. A tap says whether it is still to come.</summary>
public sealed class UIActiveTaskItem : Component
{
    const float Shown = 3;

    [Bind] readonly Text text = null!;
    [Bind] readonly Node mPop = null!;
    [Bind] readonly Text popText = null!;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() => WindowMotion.ShowFor(Shown, mPop, mPop));

    protected override void OnDisabled() => WindowMotion.Show(mPop, false);

    public void UpdateInfo(Status rewardType, int num)
    {
        Node.SetActive(num > 0);
        text.Content = $"+{num}";
        popText.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(rewardType switch
        {
            Status.Taken => "point_distributed",
            Status.Available => "point_to_receive",
            _ => "point_pending",
        }), num);
    }
}
