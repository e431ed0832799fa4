using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>What a seat shows of somebody's voice or camera. It follows him until he stands up.</summary>
public abstract class PlayerMicBase : Component
{
    ClientUserMicModel? lastUserMicModel;

    protected override void OnDestroyed() => ClearListen();

    public void Enter(ClientUserMicModel user)
    {
        if (lastUserMicModel != user)
        {
            ClearListen();
            lastUserMicModel = user;
            Listen(user);
        }
        Refresh();
    }

    public void Exit() => ClearListen();

    void ClearListen()
    {
        if (lastUserMicModel != null)
            StopListening(lastUserMicModel);
        lastUserMicModel = null;
    }

    protected void Refresh()
    {
        if (lastUserMicModel != null)
            Show(lastUserMicModel);
    }

    protected abstract void Listen(ClientUserMicModel user);

    protected abstract void StopListening(ClientUserMicModel user);

    protected abstract void Show(ClientUserMicModel user);
}

/// <summary>Whether somebody can be heard, and if not, who has silenced him: he himself, somebody who runs the room, or this player.</summary>
public sealed class PlayerMic : PlayerMicBase
{
    [Bind("sign")] readonly Image sign = null!;

    static VideoFactoryData Own => VideoFactory.Inst.LogicData;

    protected override void Listen(ClientUserMicModel user)
    {
        Follow(user.micForbidden, OnChange);
        if (user.IsMySelf())
            Follow(Own.myAudioEnable, OnChange);
    }

    protected override void StopListening(ClientUserMicModel user)
    {
        StopHearing(user.micForbidden, OnChange);
        StopHearing(Own.myAudioEnable, OnChange);
    }

    void OnChange(bool value) => Refresh();

    protected override void Show(ClientUserMicModel user)
    {
        var (fill, icon) =
            !user.GetMicCanListen() ? ("coral", "speaker-slash-fill")
            : user.GetMicForbidden() ? ("coral", "prohibit-bold")
            : user.MicMute || user.IsMySelf() && !Own.myAudioEnable.Value ? ("coral", "microphone-slash-fill")
            : ("#2FC65B", "microphone-fill");
        GetComponent<Image>()!.Fill = fill;
        sign.Sprite = Pictures.Load($"Textures/Icons/{icon}");
    }
}

/// <summary>That somebody's camera is on, and whether he is there to be seen.</summary>
public sealed class PlayerVideo : PlayerMicBase
{
    const float Away = 0.5f;

    [Bind("sign")] readonly Image sign = null!;

    protected override void Listen(ClientUserMicModel user) => Follow(user.backEnd, RefreshBackEnd);

    protected override void StopListening(ClientUserMicModel user) => StopHearing(user.backEnd, RefreshBackEnd);

    void RefreshBackEnd(bool backend) => Refresh();

    protected override void Show(ClientUserMicModel user)
    {
        Node.SetActive(user.CanBeSeen);
        Node.GetOrAddComponent<AlphaGroup>().Alpha = user.GetBackend() ? Away : 1;
        sign.Sprite = Pictures.Load($"Textures/Icons/{(user.GetBackend() ? "eye-slash-fill" : "video-camera-fill")}");
    }
}
