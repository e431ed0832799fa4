using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The waves round the head of somebody who speaks: his own, or those that everybody has.</summary>
public sealed class MicRippleSkin : Component
{
    const float ComesIn = 0.12f, GoesIn = 0.25f;

    [Bind] readonly Node usual = null!;
    [Bind] readonly Skeleton figure = null!;

    ClientUserMicModel? speaker;
    int id;
    bool isSpeaking;

    AlphaGroup All => field ??= Node.GetOrAddComponent<AlphaGroup>();

    public void Enter(ClientUserMicModel user)
    {
        if (speaker == user)
            return;
        Leave();
        Hide();
        speaker = user;
        Follow(user.micRipple, Wear);
        Wear(user.micRipple.Value);
    }

    public void Leave()
    {
        StopHearing(speaker?.micRipple, Wear);
        speaker = null;
        CancelScheduled();
        if (isSpeaking)
            Fade();
    }

    /// <summary>His own are mostly here in a moment, and nobody sees others before them.</summary>
    void Wear(int ripple)
    {
        if (id == ripple)
            return;
        id = ripple;
        usual.SetActive(ripple == 0);
        figure.Node.SetActive(false);
        if (ripple != 0)
            AssetBundleManager.Inst.LoadAssetBundle<DefaultSpineBundle>(ripple, Node, bundle =>
            {
                if (id != ripple)
                    return;
                figure.Data = bundle.skeData;
                figure.Node.SetActive(true);
                figure.Play("animation", loop: true);
            }, _ =>
            {
                id = 0;
                usual.SetActive(true);
            });
    }

    public void Show()
    {
        CancelScheduled();
        After(VoiceLink.SpeaksFor, Fade);
        if (isSpeaking)
            return;
        isSpeaking = true;
        Node.SetActive(true);
        WindowMotion.Fade(All, 0, 1, ComesIn);
    }

    void Fade()
    {
        isSpeaking = false;
        WindowMotion.Fade(All, All.Alpha, 0, GoesIn).Then(Hide);
    }

    void Hide()
    {
        isSpeaking = false;
        Node.KillTweens();
        Node.SetActive(false);
    }

    /// <summary>Behind another page nobody hears when he ends.</summary>
    protected override void OnDisabled() => Hide();
}
