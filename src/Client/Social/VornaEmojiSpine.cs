using Vorna.Engine;

namespace Vorna;

/// <summary>Plays a moving face: one of the game, or one that the server has and that is fetched first.</summary>
public sealed class VornaEmojiSpine : Component
{
    const string BuiltIn = "Blueprints/Figures/Emoji";
    const float UnknownTime = 5, LeastTime = 2;

    [Bind] readonly Skeleton m_spine = null!;
    [Bind] readonly Node? loading = null;

    int wanted;

    /// <summary>Returns for how many seconds it is worth seeing.</summary>
    /// <param name="emojiId">0 for a face of the game, which the text names.</param>
    public float PlayEmoji(int emojiId, string? msg, Action? success = null, Action? fail = null)
    {
        wanted = emojiId;
        m_spine.Node.SetActive(emojiId == 0);
        loading?.SetActive(emojiId != 0);
        if (emojiId == 0)
        {
            AssetWatchExtends.DestroyAssetObserver<SkinCacheWidget>(Node);
            var own = VornaEmojiLogic.Inst.GetLocalEmojiConfigByMsg(msg);
            if (own?.spine is { } animation)
                PlayAnimation(BuiltIn, animation);
            success?.Invoke();
            return own?.playTime ?? 0;
        }
        AssetBundleManager.Inst.LoadAssetBundle(emojiId, Node, (VornaEmojiBundle bundle) =>
        {
            if (wanted != emojiId)
                return;
            loading?.SetActive(false);
            PlayAnimation(bundle.skeleton, bundle.AnimationName);
            success?.Invoke();
        }, _ => fail?.Invoke());
        return VornaEmojiLogic.Inst.GetEmojiConfigById(emojiId) is { } known ? Math.Max(LeastTime, known.playTime) : UnknownTime;
    }

    void PlayAnimation(string figure, string animation)
    {
        m_spine.Node.SetActive(true);
        (m_spine.Data, m_spine.Rests) = (figure, true);
        m_spine.Play(animation, loop: true);
    }

    public void Disactive()
    {
        m_spine.Node.SetActive(false);
        loading?.SetActive(false);
    }
}
