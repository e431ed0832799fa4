using SkiaSharp;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>A picture that moves on a seat for a moment.</summary>
public sealed class MicEmojiEffectItem : Component
{
    const float ShownFor = 3, Fades = 0.15f;
    const string ClubFigures = "Blueprints/Figures/ClubEmoji", Animation = "animation";

    [Bind] readonly Skeleton figure = null!;

    int m_sitId, wish;

    public void SetInfo(int emojiName, int sitId, MicEmojiType type)
    {
        m_sitId = sitId;
        var current = ++wish;
        Node.KillTweens();
        figure.Color = SKColors.Transparent;
        CancelScheduled();
        After(ShownFor - Fades, () => Fade(byte.MaxValue, 0));
        After(ShownFor, OnComplete);
        switch (type)
        {
            case MicEmojiType.MemberTeam:
                Play(ClubFigures, EmojiHelper.HorseEmoji(emojiName), 1.15f);
                break;
            case MicEmojiType.Royal:
                AssetBundleManager.Inst.LoadAssetBundle<VornaEmojiBundle>(emojiName, Node, bundle => Arrive(current, bundle.skeleton, bundle.AnimationName));
                break;
            default:
                AssetBundleManager.Inst.LoadAssetBundle<MicEmojiBundle>($"mic_emoji_{emojiName}", Node, bundle => Arrive(current, bundle.skeleton, Animation));
                break;
        }
    }

    /// <summary>Another one may be wanted on this seat by now.</summary>
    void Arrive(int wanted, string data, string animation)
    {
        if (wanted == wish)
            Play(data, animation, 1);
    }

    void Play(string data, string animation, float scale)
    {
        figure.Node.Scale = new(scale);
        figure.Data = data;
        figure.Play(animation, loop: true);
        Fade(0, byte.MaxValue);
    }

    void Fade(byte from, byte to) => Tweens.Value(from, to, Fades, alpha => figure.Color = SKColors.White.WithAlpha((byte)alpha)).On(Node);

    /// <summary>Its time on this seat is over; a later picture there has a time of its own.</summary>
    public void Stop()
    {
        CancelScheduled();
        Node.KillTweens();
        Node.SetActive(false);
    }

    void OnComplete() => MicEmojiManager.Inst.Recyle(m_sitId);
}
