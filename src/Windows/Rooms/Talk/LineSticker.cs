using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The moving picture of a line. It moves three times, then it rests; a dice lies where it has fallen. In a row that is filled anew it goes on.</summary>
public sealed class LineSticker : Component
{
    const int Times = 3;

    int wish;

    internal void Show(LinePicture sticker, RoomMessage message)
    {
        var (shown, asked) = (++wish, Clock.Time);
        Node.SetActive(true);
        CancelScheduled();
        if (sticker.First.Time > 0)
        {
            GetComponent<Skeleton>()!.Data = sticker.Figure;
            GetComponent<Skeleton>()!.Play(sticker.First.Animation, loop: true);
            After(sticker.First.Time, Fall);
            return;
        }
        if (sticker.First.Animation != null)
            Fall();
        else
            Move(sticker.Figure, sticker.Animation, message.PictureBegan);
        if (sticker.IsEntrance)
            AssetBundleManager.Inst.LoadAssetBundle<EntryEffectBundle>(sticker.Id, Node, bundle => Arrive(bundle.skeData, "chat_board"));
        else if (sticker.Id != 0)
            AssetBundleManager.Inst.LoadAssetBundle<VornaEmojiBundle>(sticker.Id, Node, bundle => Arrive(bundle.skeleton, bundle.AnimationName));

        void Fall() => Move(sticker.Figure, sticker.Animation, message.PictureBegan, times: 1);

        void Arrive(string figure, string animation)
        {
            if (shown != wish)
                return;
            // It had to be fetched.
            if (Clock.Time > asked)
                message.PictureBegan = Clock.Time;
            Move(figure, animation, message.PictureBegan);
        }
    }

    public void Hide()
    {
        wish++;
        CancelScheduled();
        Node.SetActive(false);
    }

    void Move(string figure, string animation, double began, int times = Times)
    {
        var skeleton = GetComponent<Skeleton>()!;
        skeleton.Data = figure;
        if (figure.Length == 0)
            return;
        var (passed, length) = ((float)(Clock.Time - began), skeleton.Duration(animation));
        var done = length > 0 ? Math.Clamp((int)(passed / length), 0, times - 1) : 0;
        skeleton.Play(animation, from: Math.Clamp(passed - done * length, 0, length));
        for (var next = done + 1; next < times; next++)
            skeleton.Queue(animation);
    }
}
