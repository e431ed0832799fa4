using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>Tells over the games of great gifts that were given in rooms: each slides in from the edge, with a way into its room.</summary>
public sealed class GiftChatRoomTipWidget : Component
{
    const float Pause = 0.5f, SlideTime = 0.35f, ShownTime = 2, Margin = 40;

    [Bind] readonly Text txtRoom = null!;
    [Bind] readonly EmojiText.EmojiText txtName = null!;
    [Bind] readonly Image icon = null!;
    [Bind] readonly Button btnGo = null!;

    long curRoomId;
    bool isPlaying;

    static RoomData Rooms => RoomLogic.Inst.LogicData;

    float Hidden => -Node.Size.X - Margin;

    protected override void OnCreated() => btnGo.onClick.Add(Go);

    protected override void OnEnabled() => RevertPosition();

    protected override void OnDisabled() => StopSequence();

    /// <summary>One after the other, also those that come meanwhile.</summary>
    public void PlayGiftSequence()
    {
        if (!isPlaying)
            PlayNext();
    }

    void PlayNext()
    {
        isPlaying = Rooms.GiftInChatRoom.Count > 0;
        if (!isPlaying)
            return;
        SetGiftInfo(Rooms.GiftInChatRoom[0]);
        Surprise.Note(Node);
        var sequence = Tweens.Sequence();
        sequence.On(Node);
        sequence.Append(Tweens.Value(Hidden, 0, SlideTime, Place).With(Eases.OutExpo)).Pause(ShownTime)
            .Append(Tweens.Value(0, Hidden, SlideTime, Place).With(Eases.InQuad)).Pause(Pause - SlideTime).Call(PlayNext);
    }

    public void StopSequence()
    {
        isPlaying = false;
        Node.KillTweens();
        RevertPosition();
    }

    void RevertPosition() => Place(Hidden);

    void Place(float x) => Node.AnchoredPosition = Node.AnchoredPosition with { X = x };

    void SetGiftInfo(ClientNoticeGift gift)
    {
        curRoomId = gift.GetRoomView().GetRoomId();
        txtName.OptimizeName(gift.GetSendToUser()?.GetName() ?? gift.GetRoomView().GetName() ?? "", 16, maxWidth: 300);
        txtRoom.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("hall_gift_in_room"), curRoomId);
        icon.Node.SetActive(true);
        if (gift.GetGiftView().GetImage() is { Length: > 0 } url)
            icon.LoadUrl(url);
        else
            icon.LoadGift(gift.GetGiftView().GetId());
        Rooms.RemoveGiftInChatRoomQueue(gift);
    }

    void Go()
    {
        StopSequence();
        if (curRoomId > 0)
            UIHelper.EnterChatRoom(curRoomId, "giftnotice");
    }
}
