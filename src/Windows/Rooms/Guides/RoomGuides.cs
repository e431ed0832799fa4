using System.Numerics;
using Vorna;
using Vorna.Engine;
using Web;
using Xclient;
using RoomView = Web.RoomView;

namespace ChatRoom;

/// <summary>Presents that wait in a room. Opened with the server's word about it.</summary>
public sealed class UISeduceEnterRoom : PopupUIBase, IOpensWith<RespRoomGuide>
{
    [Bind] readonly Image cover = null!;
    [Bind] readonly EmojiText.EmojiText room = null!;
    [Bind] readonly Node[] items = [];
    [Bind] readonly Button btn_confirm = null!;
    [Bind] readonly Text text_cost = null!;

    RespRoomGuide? roomGuide;

    protected override void InitComponent() => Bind(btn_confirm, GoIn);

    public void Display(RespRoomGuide guide)
    {
        roomGuide = guide;
        text_cost.Content = $"{guide.Value:N0}";
        cover.LoadInPlace(guide.Room?.Image ?? "", ResEnum.RoomPic);
        room.OptimizeName(guide.Room?.Name ?? "", 24);
        foreach (var (place, item) in items.Index())
        {
            var present = guide.PropLists.ElementAtOrDefault(place);
            item.SetActive(present != null);
            if (present != null)
                item.GetComponent<ObjectShowBase>()!.Show(present.GoodsId, present.Name, present.ImgUrl, present.Num);
        }
        TrackEventManager.Tag("3000006", "popup_expo", "room", 3, "popup_name", "free_gift", "page_name", "free_gift");
    }

    /// <summary>The backpack shows what has come, as soon as he is in the room.</summary>
    void GoIn()
    {
        if (roomGuide is not { Room: { } goal } guide)
            return;
        CRPlazaLogic.RequestRoomGuideEnter(guide.Type, guide.Id, () => UIHelper.OpenBagIn(goal.RoomId, "Guide"));
        UIHelper.EnterChatRoom(goal.RoomId);
        CloseUIForm();
        TrackEventManager.Tag("1000024", "button_click", "room", 1, "btn_name", ":free_gift_click", "btn_id", "100420", "page_name", "battle");
    }
}

/// <summary>A room where people talk just now, over the lists of the hall. Whoever goes into one by himself isn't called away from there.</summary>
public sealed class EnterRoomTips : BaseBehaviour
{
    const float Way = 700, MoveTime = 0.35f;

    [Bind] readonly ChatRoomWidget roomWidget = null!;
    [Bind] readonly Button btn_ok = null!;
    [Bind] readonly Button btn_close = null!;

    Vector2 place;
    RoomView? roomView;

    protected override void OnCreated()
    {
        place = Node.AnchoredPosition;
        btn_close.onClick.Add(Hide);
        btn_ok.onClick.Add(GoIn);
        roomWidget.GetComponent<Button>()!.onClick.Add(GoIn);
        Hear(EventManager.Inst.EnterChatRoom, () => Node.SetActive(false));
    }

    public void Show(RoomView room)
    {
        roomView = room;
        Surprise.Note(Node);
        Node.SetActive(true);
        roomWidget.Show(room, RoomTab.Popular);
        roomWidget.btnFollow.Node.SetActive(false);
        Node.AnchoredPosition = place - new Vector2(0, Way);
        Node.MoveTo(place, MoveTime).With(Eases.OutCubic);
        TrackEventManager.Tag("3000007", "popup_expo", "roomView", 3, "popup_name", "invite_inroom", "page_name", "invite_inroom");
    }

    void Hide()
    {
        Node.MoveTo(place - new Vector2(0, Way), MoveTime).With(Eases.InCubic).Then(() => Node.SetActive(false));
    }

    void GoIn()
    {
        if (roomView is not { } room)
            return;
        Node.SetActive(false);
        UIHelper.EnterChatRoom(room.RoomId);
        TrackEventManager.Tag("1000024", "button_click", "roomView", 1, "btn_name", "invite_inroom_click", "btn_id", "100421", "page_name", "invite_inroom_click", "room_id", $"{room.RoomId}");
    }
}

/// <summary>Somebody new has said or given something for the first time: for a moment he can be greeted with a tap.</summary>
public sealed class RoomWelcomeTimer : Component
{
    const float time = 5;

    [Bind] readonly Node prompt = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Image img_timer = null!;
    [Bind] readonly Button btn_click = null!;

    UserTinyModel? m_user;

    protected override void OnCreated()
    {
        prompt.SetActive(false);
        btn_click.onClick.Add(Greet);
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.RoomWelcomeShow, Show);
        Hear(EventManager.Inst.RoomReset, () =>
        {
            Hide();
            // The next room has nothing to do with him.
            prompt.SetActive(false);
        });
    }

    protected override void OnDisabled() => Hide();

    void Show(NotifyUserFirstAction notice)
    {
        m_user = notice.User;
        head.Show(new ClientUserTinyModel(notice.User));
        btn_click.About = notice.User.Userid;
        WindowMotion.Show(prompt, true, prompt);
        img_timer.Node.KillTweens();
        Tweens.Value(1, 0, time, left => img_timer.FillAmount = left).With(Eases.Linear).On(img_timer.Node).Then(Hide);
    }

    void Hide()
    {
        m_user = null;
        img_timer.Node.KillTweens();
        WindowMotion.Show(prompt, false);
    }

    void Greet()
    {
        if (m_user is not { } user)
            return;
        var room = RoomLogic.Inst.LogicData.roomModel.Value?.GetName() ?? "";
        RoomMessageLogic.Inst.RequestChatText(TextFormat.Fill(LocalizationManager.GetLocalizationData("room_welcome_to"), room), [new AtUser { userId = user.Userid, Name = user.Name ?? "" }]);
        Hide();
    }
}

/// <summary>What somebody must have done before others can see him on his seat. Opened with the list of it.</summary>
public sealed class UIChatVideoTip : PopupUIBase, IOpensWith<IReadOnlyList<MicVideoCond>>
{
    [Bind] readonly Text txt_time = null!;
    [Bind] readonly VideoTipItem[] tip_items = [];

    public void Display(IReadOnlyList<MicVideoCond> conditions)
    {
        txt_time.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("video_limit_time"), TimeHelper.OwnDateTime(TimeHelper.ServerSeconds, "dd/MM HH:mm"));
        foreach (var (place, item) in tip_items.Index())
        {
            item.Node.SetActive(place < conditions.Count);
            if (place < conditions.Count)
                item.SetInfo(conditions[place]);
        }
    }
}

/// <summary>One condition, ticked once it is met.</summary>
public sealed class VideoTipItem : Component
{
    [Bind] readonly Text m_content = null!;
    [Bind] readonly Node m_none = null!;
    [Bind] readonly Node m_done = null!;

    public void SetInfo(MicVideoCond data)
    {
        var isMet = data.Current >= data.Total;
        m_none.SetActive(!isMet);
        m_done.SetActive(isMet);
        m_content.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(data.T == MicVideoCondType.Register ? "video_limit_part1" : "video_limit_part2"), data.Current, data.Total);
    }
}
