using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The waves round the head of somebody who speaks: his own, or those that everybody has.</summary>
public sealed class MicRippleSkin : Component
{
    [Bind] readonly Node usual = null!;
    [Bind] readonly Skeleton figure = null!;

    ClientUserMicModel? speaker;
    int id;

    public void Enter(ClientUserMicModel user)
    {
        if (speaker == user)
            return;
        Leave();
        speaker = user;
        Follow(user.micRipple, Wear);
        Wear(user.micRipple.Value);
    }

    public void Leave()
    {
        StopHearing(speaker?.micRipple, Wear);
        speaker = null;
        Hide();
    }

    void Wear(int ripple)
    {
        if (id == ripple)
            return;
        id = ripple;
        ShowFigure(false);
        if (ripple != 0)
            AssetBundleManager.Inst.LoadAssetBundle<DefaultSpineBundle>(ripple, Node, bundle =>
            {
                if (id != ripple)
                    return;
                figure.Data = bundle.skeData;
                ShowFigure(true);
                figure.Play("animation", loop: true);
            });
    }

    void ShowFigure(bool isOwn)
    {
        usual.SetActive(!isOwn);
        figure.Node.SetActive(isOwn);
    }

    public void Show()
    {
        Node.SetActive(true);
        CancelScheduled();
        After(VoiceLink.SpeaksFor, Hide);
    }

    public void Hide() => Node.SetActive(false);
}
