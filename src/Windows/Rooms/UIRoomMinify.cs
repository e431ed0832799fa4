using System.Numerics;
using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>The room in which the player still is while he does something else: back into it, or out of it. It floats, and a finger moves it.</summary>
public sealed class UIRoomMinify : BaseUI
{
    /// <summary>Seconds in which a tap would come in the way of a game that begins.</summary>
    const float CoolTime = 5;

    /// <summary>Until a page has come in and shows its things.</summary>
    const float PageComes = 0.8f;

    /// <summary>It comes with its picture, and after so many seconds without one.</summary>
    const double Patience = 2;

    [Bind] readonly Button back = null!;
    [Bind] readonly Button leave = null!;
    [Bind] readonly RawImage cover = null!;
    [Bind] readonly Node voices = null!;
    [Bind("floating")] readonly DragAndAdsorb place = null!;

    /// <summary>A finger has scrolled or has opened something else, and the page has come to rest since.</summary>
    const double AfterTouch = 1;

    /// <summary>What a page shows can also change by itself: a new friend, an answer that comes late.</summary>
    const double LooksAgain = 3;

    /// <summary>Where there is no room for it in full size, it becomes smaller.</summary>
    static readonly float[] sizes = [1, 0.6f];

    const float GrowTime = 0.2f;

    bool isQuiting, hasRoom = true;

    /// <summary>It is not seen before it has its place, and doesn't fly across a page to the other side.</summary>
    bool isLooking;
    double checkedAt, shownAt;
    string? page;
    Vector2 usual;

    static RoomData Room => RoomLogic.Inst.LogicData;

    public override void SetBasicInfo()
    {
        IsStatic = true;
        CurrentUIType.Set(UIFormType.TopFixed, UIFormShowMode.Normal, UIFormLucenyType.None);
    }

    protected override void InitComponent()
    {
        usual = place.Node.AnchoredPosition;
        Bind(back, OnClickRoom);
        Bind(leave, () =>
        {
            if (!place.IsGliding)
                UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Null);
        });
    }

    protected override void RegisterEvents()
    {
        var events = EventManager.Inst;
        Hear(events.QuitRoomMinify, DestroyUIForm);
        Hear(events.JumpChatRoom, OnJump);
        Hear(events.RoomMinifyCool, CoolDown);
        Hear(events.languageChanged, OnLanguage);
        Hear(events.onPlayerTalking, ShowVoices);
        Hear(events.onApplicationPause, OnAppPause);
        Hear(events.onApplicationResume, OnAppResume);
        Hear(Room.roomModel, RefreshView);
    }

    public override void Display()
    {
        base.Display();
        Room.roomIsMinify = true;
        isQuiting = false;
        voices.SetActive(false);
        (page, checkedAt, shownAt, isLooking) = (UIManager.Inst.CurrentUI, Clock.Time, Clock.Time, true);
        After(PageComes, () => KeepOutOfTheWay());
        var group = place.Node.GetOrAddComponent<AlphaGroup>();
        (group.Alpha, group.BlocksTouches) = (0, false);
        place.Node.SetActive(true);
        RefreshView(Room.roomModel.Value);
        EventManager.Inst.EnterRoomMinify.Invoke();
    }

    /// <summary>It floats above boxes, whose close button it could cover.</summary>
    protected override void OnUpdate()
    {
        if (!isLooking)
            WindowMotion.Show(place.Node, hasRoom && !UIManager.Inst.HasOpenedPopup && (cover.Texture != null || Clock.Time > shownAt + Patience));
        if (Pointer.IsDown || Pointer.SinceLastPress < AfterTouch)
            checkedAt = 0;
        else if (Clock.Time - checkedAt > LooksAgain)
        {
            KeepOutOfTheWay(stays: checkedAt > 0);
            checkedAt = Clock.Time;
        }
        if (page == UIManager.Inst.CurrentUI)
            return;
        page = UIManager.Inst.CurrentUI;
        After(PageComes, () => KeepOutOfTheWay());
    }

    /// <summary>It never lies over a control. Where the player has put it, it may cover what is read; where there is no room at all, it comes back as soon as there is some.</summary>
    void KeepOutOfTheWay(bool stays = false)
    {
        if (place.IsGliding)
            return;
        foreach (var size in sizes)
        {
            if (FreePlace.Find(place.Node, Scene.Find("UICanvas")!, place.Chosen ?? usual, place.Reach, stays && !place.IsPlaced, place.IsPlaced, size) is not { } free)
                continue;
            if (!isLooking && free.X * place.Node.AnchoredPosition.X < 0)
            {
                isLooking = true;
                WindowMotion.Show(place.Node, false);
                After(WindowMotion.DimTime, () => KeepOutOfTheWay());
                return;
            }
            if (isLooking)
            {
                place.Node.Scale = new Vector2(size);
                place.Put(free);
            }
            else
            {
                if (place.Node.Scale.X != size)
                    place.Node.ScaleTo(size, GrowTime);
                place.GiveWay(free);
            }
            (hasRoom, isLooking) = (true, false);
            return;
        }
        (hasRoom, isLooking) = (false, false);
    }

    void RefreshView(ClientRoomView? room) => cover.LoadInPlace(room?.GetRoomImage(), ResEnum.RoomPic);

    void OnClickRoom()
    {
        if (place.IsGliding || isQuiting)
            return;
        EventManager.Inst.BigRoomMinify.Invoke();
        UIHelper.RecoverChatRoom();
    }

    /// <summary>Another room has taken its place.</summary>
    void OnJump(bool isPreview) => UIHelper.RecoverChatRoom();

    void CoolDown()
    {
        isQuiting = true;
        After(CoolTime, () => isQuiting = false);
    }

    static void OnLanguage(GameLanguageId language) => UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Other);

    /// <summary>Somebody talks in the room.</summary>
    void ShowVoices(string userId, float volume)
    {
        if (volume <= 0)
            return;
        voices.SetActive(true);
        After(VoiceLink.SpeaksFor, Rest);
    }

    void Rest() => voices.SetActive(false);

    static void OnAppPause() => RoomMicLogic.Inst.RequestChangeAppStatus(false);

    static void OnAppResume(int seconds) => RoomMicLogic.Inst.RequestChangeAppStatus(true);
}
