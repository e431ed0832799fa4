using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>One piece of news. It runs in, rests, and runs out again.</summary>
public sealed class RoomNewsBanner : Component
{
    const float LeaveTime = 0.5f, LongestName = 165, LongestWithoutWay = 200, LongestAlone = 420;

    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly EmojiText.EmojiText sender = null!;
    [Bind] readonly Node arrow = null!;
    [Bind] readonly HeadInfo toHead = null!;
    [Bind] readonly EmojiText.EmojiText receiver = null!;
    [Bind] readonly ScrollName words = null!;
    [Bind] readonly RawImage picture = null!;
    [Bind] readonly Text number = null!;
    [Bind] readonly Button go = null!;
    [Bind("go/Text")] readonly Text goText = null!;
    [Bind] readonly Particles sparks = null!;

    Action? way;

    protected override void OnCreated() => go.onClick.Add(() => way?.Invoke());

    protected override void OnDisabled() => Node.KillTweens();

    /// <param name="recycle">It is gone.</param>
    internal void RefreshMessage(RoomNewsItem item, (float Come, float Stay) times, Action recycle)
    {
        var longest = item.Way == null ? LongestWithoutWay : LongestName;
        ShowPerson(head, sender, item.Who, item.Name, item.ToName == null ? LongestAlone : LeftBy(receiver, item.ToName, longest));
        arrow.SetActive(item.ToName != null);
        ShowPerson(toHead, receiver, item.To, item.ToName, LeftBy(sender, item.Name, longest));
        words.Node.SetActive(item.Words.Length > 0);
        words.Name = Direction.Sign + item.Words;
        number.Node.SetActive(item.Number.Length > 0);
        number.Content = item.Number;
        way = item.Way?.Act;
        go.Node.SetActive(way != null);
        if (item.Way is { } found)
            goText.Content = LocalizationManager.GetLocalizationData(found.Key);
        ShowPicture(item);
        Run(item, times, recycle);
    }

    /// <summary>A short name leaves its room to the other one.</summary>
    static float LeftBy(EmojiText.EmojiText other, string? name, float longest) => Math.Max(longest, 2 * longest - other.GetTextWidth(name));

    /// <summary>A name for which there is no room runs through it.</summary>
    static void ShowPerson(HeadInfo head, EmojiText.EmojiText label, IPlayerInfo? player, string? name, float width)
    {
        head.Node.SetActive(player != null);
        if (player != null)
            head.Show(player);
        label.Node.SetActive(name != null);
        label.GetComponent<LayoutElement>()!.PreferredWidth = Math.Min(width, MathF.Ceiling(label.GetTextWidth(name)) + 1);
        label.GetComponent<ScrollName>()!.Name = name ?? "";
    }

    void ShowPicture(RoomNewsItem item)
    {
        picture.Hide();
        if (item.Gift > 0)
            picture.LoadGift(item.Gift);
        else if (!string.IsNullOrEmpty(item.Picture))
            picture.LoadUrl(item.Picture);
    }

    void Run(RoomNewsItem item, (float Come, float Stay) times, Action recycle)
    {
        var width = Node.Parent!.Size.X;
        Node.AnchoredPosition = new Vector2(width, 0);
        Node.MoveTo(Vector2.Zero, times.Come).With(Eases.OutCubic).Then(() =>
        {
            if (item.IsWin)
                sparks.Play();
            Node.MoveTo(new Vector2(-width, 0), LeaveTime).With(Eases.InQuad).After(times.Stay).Then(recycle);
        });
    }
}
