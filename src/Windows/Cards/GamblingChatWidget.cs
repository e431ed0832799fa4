using System.Numerics;
using MiniBetGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>What somebody at the card table says.</summary>
public sealed class GamblingChatWidget : Component
{
    const float maxWidth = 430, TextTime = 5, FaceTime = 3, Padding = 80, Height = 88, Corner = 36;

    [Bind] readonly EmojiText.EmojiText m_txtMsg = null!;
    [Bind] readonly VornaEmojiSpine m_spineCtrl = null!;
    [Bind] readonly Node arrow = null!;

    BubbleSkinItem m_bubbleSkin => field ??= GetComponent<BubbleSkinItem>()!;

    MoreTextClick moreText => field ??= GetComponent<MoreTextClick>()!;

    /// <summary>What would look out from under the words is not seen meanwhile. It still takes taps.</summary>
    public AlphaGroup? Beneath { get; set; }

    protected override void OnEnabled() => ShowBeneath(0);

    protected override void OnDisabled() => ShowBeneath(1);

    void ShowBeneath(float alpha)
    {
        if (Beneath.Alive() is { } group)
            WindowMotion.Fade(group, group.Alpha, alpha, WindowMotion.LeaveTime);
    }

    protected override void OnCreated() => moreText.Unfolded += () => WindowMotion.ShowFor(MoreTextClick.ReadingTime, Node);

    /// <summary>It grows towards the middle of the table. The dealer has the jackpot above him, so that his words stand beside him.</summary>
    public void SetSeat(SeatEnum seat)
    {
        Node.SetActive(false);
        if (seat == SeatEnum.DealerSeat)
        {
            Node.Pivot = arrow.AnchorMin = arrow.AnchorMax = new(0, 0.5f);
            Node.AnchoredPosition = new(96, 0);
            arrow.AnchoredPosition = new(4, 0);
            return;
        }
        var side = seat switch
        {
            >= SeatEnum.RichSeat and <= SeatEnum.RichFourSeat => 1,
            SeatEnum.LuckSeat or >= SeatEnum.RichFiveSeat and <= SeatEnum.RichSevenSeat => -1,
            SeatEnum.OwnSeat => -1,
            _ => 0,
        };
        m_bubbleSkin.PointsRight = side > 0;
        Node.Pivot = new((side + 1) / 2f, 0);
        Node.AnchoredPosition = new(side * Corner, 96);
        arrow.AnchorMin = arrow.AnchorMax = new((side + 1) / 2f, 0);
        arrow.AnchoredPosition = new(-side * Corner, 4);
    }

    public void ShowChat(int emojiId, string msg, Common.PlayerInfo? sender)
    {
        Node.KillTweens(complete: true);
        var isFace = emojiId > 0 || msg.StartsWith(EmojiItem.Prefix, StringComparison.Ordinal);
        WindowMotion.ShowFor(isFace ? FaceTime : TextTime, Node);
        m_txtMsg.Node.SetActive(!isFace);
        m_spineCtrl.Node.SetActive(isFace);
        if (isFace)
        {
            moreText.Hide();
            m_spineCtrl.PlayEmoji(emojiId, msg);
            Node.SizeDelta = new(Height + Padding / 2, Height + 12);
        }
        else
        {
            if (GamblingDefine.chatWords.Contains(msg))
                msg = LocalizationManager.GetLocalizationData(msg);
            var width = Math.Min(maxWidth, m_txtMsg.GetTextWidth(msg) + 2);
            Node.SizeDelta = new(width + Padding, Height);
            moreText.SetMsg(msg);
            Node.SizeDelta = new(width + Padding, Math.Max(Height, moreText.ShownHeight + 44));
        }
        if (sender != null)
            m_bubbleSkin.Load(sender.talkSkinId);
        Node.Scale = new Vector2(0.6f);
        Node.ScaleTo(1, 0.2f).With(Eases.OutBack);
    }

    /// <summary>Nobody else's words stand over a head, and the new one's bubble is there before he speaks.</summary>
    public void Await(Common.PlayerInfo? speaker)
    {
        Hide();
        if (speaker != null)
            m_bubbleSkin.Load(speaker.talkSkinId);
    }

    void Hide() => Node.SetActive(false);
}
