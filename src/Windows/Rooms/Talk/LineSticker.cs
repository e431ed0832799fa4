using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The moving picture of a line. It moves three times, then it rests.</summary>
public sealed class LineSticker : Component
{
    const int Times = 3;

    int wish;

    internal void Show(LinePicture sticker)
    {
        var shown = ++wish;
        Node.SetActive(true);
        CancelScheduled();
        if (sticker.First.Time > 0)
        {
            GetComponent<Skeleton>()!.Data = sticker.Figure;
            GetComponent<Skeleton>()!.Play(sticker.First.Animation, loop: true);
            After(sticker.First.Time, () => Move(sticker.Figure, sticker.Animation));
            return;
        }
        Move(sticker.Figure, sticker.Animation);
        if (sticker.IsEntrance)
            AssetBundleManager.Inst.LoadAssetBundle<EntryEffectBundle>(sticker.Id, Node, bundle =>
            {
                if (shown == wish)
                    Move(bundle.skeData, "chat_board");
            });
        else if (sticker.Id != 0)
            AssetBundleManager.Inst.LoadAssetBundle<VornaEmojiBundle>(sticker.Id, Node, bundle =>
            {
                if (shown == wish)
                    Move(bundle.skeleton, bundle.AnimationName);
            });
    }

    public void Hide()
    {
        wish++;
        CancelScheduled();
        Node.SetActive(false);
    }

    void Move(string figure, string animation)
    {
        var skeleton = GetComponent<Skeleton>()!;
        skeleton.Data = figure;
        if (figure.Length == 0)
            return;
        skeleton.Play(animation);
        for (var i = 1; i < Times; i++)
            skeleton.Queue(animation);
    }
}
