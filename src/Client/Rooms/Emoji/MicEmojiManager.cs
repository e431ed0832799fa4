using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>What moves on a seat.</summary>
public enum MicEmojiType
{
    Default = 0,

    /// <summary>Of the room's club.</summary>
    MemberTeam = 100,

    Royal = 101,
}

/// <summary>The moving pictures of royal players.</summary>
public sealed class RoomEmojiConfigManager : SingletonTemplate<RoomEmojiConfigManager>
{
    public readonly BindProperty<RespNobleSticker> royalEmojiConfig = new();
}

/// <summary>Lets pictures move on the seats, one at a time on each.</summary>
public sealed class MicEmojiManager : SingletonTemplate<MicEmojiManager>
{
    /// <summary>Seconds between two of one's own.</summary>
    const float Pause = 3;

    readonly List<MicEmojiEffectItem> m_emojiItems = [];
    readonly Dictionary<int, MicEmojiEffectItem> m_emojiInUse = [];

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    public MicEmojiManager()
    {
        EventManager.Inst.OnMicDown += (mic, _) => Recyle(mic);
        EventManager.Inst.JumpChatRoom += _ => RecyleAll();
    }

    public void SetEmoji(int micIndex, int emojiName, MicEmojiType type)
    {
        if (micIndex < 0 || RoomViewHelper.GetRoomMicView() is not { } view)
            return;
        Recyle(micIndex);
        m_emojiItems.RemoveAll(static item => item.Alive() == null);
        var item = m_emojiItems.Count > 0 ? m_emojiItems[0] : Templates.Create("Blueprints/UI/Room/MicEmoji", UIManager.Inst.Node)?.GetComponent<MicEmojiEffectItem>();
        if (item == null)
            return;
        m_emojiItems.Remove(item);
        m_emojiInUse[micIndex] = item;
        item.Node.SetActive(true);
        view.OnSetEmoji(micIndex, item);
        item.SetInfo(emojiName, micIndex, type);
    }

    /// <summary>The player has just sent one.</summary>
    public void SetMeInUse()
    {
        (Seats.isMeUseEmoji, Seats.meUseEmojiTime) = (true, Clock.RealTime);
        Tweens.Delay(Pause, static () => Seats.isMeUseEmoji = false);
    }

    public void Recyle(int seat)
    {
        if (!m_emojiInUse.Remove(seat, out var item) || item.Alive() == null)
            return;
        item.Stop();
        m_emojiItems.Add(item);
    }

    public void RecyleAll()
    {
        foreach (var seat in m_emojiInUse.Keys.ToArray())
            Recyle(seat);
        Seats.isMeUseEmoji = false;
    }

    /// <summary>The room's screen has gone, and they with it.</summary>
    public void ClearAllObj()
    {
        m_emojiInUse.Clear();
        m_emojiItems.Clear();
    }
}
