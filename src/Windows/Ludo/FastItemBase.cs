using Vorna.Engine;

namespace Vorna;

/// <summary>Something to say with one tap.</summary>
public abstract class FastItemBase : Component
{
    /// <summary>The window with the phrases and faces closes on it.</summary>
    public const string Sent = EventEnum.GameChatSend;

    /// <summary>It is said at the card table, not at the board.</summary>
    protected static bool IsAtCards => UIManager.Inst.ExistUI(UIDataMgr.UIGambling);

    /// <summary>Sends what the player has tapped, unless he does so too often or is muted.</summary>
    protected void Send(string tooOften, Action send)
    {
        if (SendMsgCD.CheckSendInCD())
        {
            UIManager.Inst.ToastByID(tooOften, ToastDelayType.ShortDelay);
            return;
        }
        Game.GameHallMgr.Inst?.MiniModeMgr?.CheckUserSilenced((isMuted, text) =>
        {
            if (IsDestroyed)
                return;
            EventManager.Inst.HideQuickPhrasesEvent.Invoke();
            if (isMuted)
            {
                UIManager.Inst.MakeToast(text);
                return;
            }
            send();
            LDGameManager.Inst.AddPelmarUserPerform(GameUserPerform.SendQuickAndEmotion);
            EventManager.Invoke(Sent);
        });
    }
}
