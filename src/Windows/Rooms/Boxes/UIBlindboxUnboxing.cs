using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>Shows a box being opened, and then one by one what was in it.</summary>
public sealed class UIBlindboxUnboxing : PopupUIBase, IOpensWith<NotifyUnpackBoxGift>
{
    const float Opening = 1.5f, Step = 0.35f;
    const int LongestName = 16;

    /// <summary>The light of the film lies over the prize; at its end it would go out at once.</summary>
    const float LightFades = 2.5f, FadeTime = 0.6f;

    [Bind] readonly HeadInfo m_Receiverhead = null!;
    [Bind] readonly EmojiText.EmojiText txtReceiverName = null!;
    [Bind("txtReceiverName")] readonly VIPNameEffect receiverColours = null!;
    [Bind] readonly Node receiver = null!;
    [Bind] readonly Node prize = null!;
    [Bind] readonly Node name = null!;
    [Bind] readonly Node hidden = null!;
    [Bind] readonly Text txtPropName = null!;
    [Bind] readonly Node node_BtnLayout_trans = null!;
    [Bind] readonly Node node_titlelayout_trans = null!;
    [Bind] readonly Text goNode_title_receive = null!;
    [Bind] readonly Text goNode_title_send = null!;
    [Bind] readonly Button btnNext = null!;
    [Bind("btnNext/Label/Text")] readonly Text txtNextPropLeftNum = null!;
    [Bind] readonly Button btnCongratulations = null!;
    [Bind] readonly Node goCurrentGiftDefault = null!;
    [Bind] readonly RawImage imgCurrentProp = null!;
    [Bind] readonly VideoSurface mediaPlayer = null!;
    [Bind] readonly VideoSurface festival = null!;

    NotifyUnpackBoxGift _data = new();
    List<BoxGiftItem> listBoxDetails = [];
    int iPropListCursor;

    /// <summary>Whoever gives one to everybody sees them opened one after the other.</summary>
    readonly Queue<NotifyUnpackBoxGift> others = [];

    protected override void InitComponent()
    {
        Bind(btnNext, ShowNext);
        Bind(btnCongratulations, Congratulate);
        mediaPlayer.onStarted.Add(Reveal);
        mediaPlayer.onError.Add(_ => Reveal());
    }

    public bool TakesNow(NotifyUnpackBoxGift box)
    {
        if (listBoxDetails.Count == 0)
            return true;
        others.Enqueue(box);
        return false;
    }

    public void Display(NotifyUnpackBoxGift box)
    {
        _data = box;
        ShowPeople();
        CancelScheduled();
        foreach (var part in Parts)
        {
            part.KillTweens();
            part.Scale = System.Numerics.Vector2.Zero;
        }
        mediaPlayer.Play();
    }

    protected override void BeforeHide()
    {
        others.Clear();
        listBoxDetails = [];
    }

    protected override void RemoveEvents()
    {
        mediaPlayer.Stop();
        festival.Stop();
    }

    void ShowPeople()
    {
        var (giver, getter) = (_data.User, _data.toUser);
        var isMine = giver.Userid == PlayerData.Inst.id;
        var isForMe = getter.Userid == PlayerData.Inst.id;
        goNode_title_receive.Node.SetActive(isForMe);
        goNode_title_send.Node.SetActive(!isForMe);
        foreach (var (title, key) in new[] { (goNode_title_receive, "box_receive"), (goNode_title_send, "box_send") })
            title.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(key), KestroHelper.OptimizeName(giver.Name, LongestName));
        receiver.SetActive(!isForMe);
        btnCongratulations.Node.SetActive(!isMine && !isForMe && getter.Userid > 0 && _data.Room.Roomid == RoomLogic.Inst.LogicData.roomId && RoomLogic.Inst.LogicData.MayWrite);
        if (!isForMe)
        {
            var seen = new ClientUserTinyModel(getter);
            m_Receiverhead.Show(seen);
            receiverColours.ShowEffect(getter.Skin?.colorfulNickname);
            txtReceiverName.OptimizeName(seen.GetName() ?? "", LongestName, maxWidth: 450);
        }
        listBoxDetails = isMine || isForMe ? _data.Details : [.. _data.Details.Where(item => item.isHide).DistinctBy(item => item.Id)];
        iPropListCursor = 0;
        ShowPropInfo();
    }

    /// <summary>Prize, name, title and buttons come one after the other once the box is open in the film, which can begin late. A hidden edition is a feast for all.</summary>
    void Reveal()
    {
        mediaPlayer.Node.KillTweens();
        mediaPlayer.Alpha = 1;
        Tweens.Value(1, 0, FadeTime, alpha => mediaPlayer.Alpha = alpha).After(LightFades).On(mediaPlayer.Node);
        if (_data.Details.Exists(static item => item.isHide))
            AfterIfSeen(Opening, festival.Play);
        foreach (var (place, part) in Parts.Index())
            AfterIfSeen(Opening + place * Step, () => Grow(part));
    }

    /// <summary>In the order in which they come.</summary>
    Node[] Parts => [prize, name, node_titlelayout_trans, node_BtnLayout_trans];

    static void Grow(Node part)
    {
        part.Scale = System.Numerics.Vector2.Zero;
        part.ScaleTo(1, Step).With(Eases.OutSine);
    }

    void ShowPropInfo()
    {
        if (listBoxDetails.ElementAtOrDefault(iPropListCursor) is not { } item)
            return;
        txtPropName.Content = Text.Literal(RoomGiftLogic.Inst.LogicData.NameInBox(_data.boxId, item.Id) ?? item.Name);
        hidden.SetActive(item.isHide);
        goCurrentGiftDefault.SetActive(true);
        imgCurrentProp.LoadUrl(item.Image, onFinish: isThere => goCurrentGiftDefault.SetActive(!isThere));
        var isLast = iPropListCursor == listBoxDetails.Count - 1;
        txtNextPropLeftNum.Content = isLast ? LocalizationManager.GetLocalizationData("blindbox_confirm")
            : $"{LocalizationManager.GetLocalizationData("blindbox_next")} ({iPropListCursor + 1}/{listBoxDetails.Count})";
    }

    void ShowNext()
    {
        if (IsScheduled(nameof(OpenNext)))
            return;
        if (++iPropListCursor < listBoxDetails.Count)
        {
            ShowPropInfo();
            Grow(prize);
            Grow(name);
        }
        else if (others.Count > 0)
        {
            foreach (var part in Parts)
                part.ScaleTo(0, WindowMotion.LeaveTime);
            AfterIfSeen(WindowMotion.LeaveTime, OpenNext);
        }
        else
            OnCloseBtnDown();
    }

    void OpenNext() => Display(others.Dequeue());

    void Congratulate()
    {
        RoomMessageLogic.Inst.RequestChatText(LocalizationManager.GetLocalizationData("blindbox_congratulationscontent"), [new AtUser { userId = _data.toUser.Userid, Name = _data.toUser.Name }]);
        OnCloseBtnDown();
    }
}
