using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>Small things that many windows need.</summary>
public static partial class Util
{
    /// <summary>Only the digits 0 to 9; an empty text counts.</summary>
    public static bool IsNumeric(string text) => text.All(char.IsAsciiDigit);

    public static string UserKey(string key) => string.Create(CultureInfo.InvariantCulture, $"{PlayerData.Inst.id}{key}");

    /// <summary>The number after the first colon of a failure's text, or 0.</summary>
    public static int CRRoomErrorCode(object error) =>
        error.ToString()!.Split(':') is [_, var code, ..] && code.Trim() is { Length: > 0 } digits && digits.All(char.IsAsciiDigit)
        && int.TryParse(digits, CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>Makes a label as wide as its text, between two limits.</summary>
    public static void LimitWidth(Text text, float max, float min = 0) =>
        text.Node.Size = text.Node.Size with { X = Math.Min(max, Math.Max(min, text.PreferredWidth)) };

    /// <summary>Shows the first moment of a motion and stands still there.</summary>
    public static void ResetAnimation(Animator animation, string clipName = "")
    {
        animation.Play(clipName.Length > 0 ? clipName : animation.States.First());
        animation.Stop();
    }

    // Pictures of rewards

    /// <summary>Finds the picture of a reward: packaged kinds at once, others by their address.</summary>
    public static void LoadRewardIcon(string? url, LocalAssetType type, Action<PictureAsset?> onFinished, Graphic place)
    {
        if (OfflineIconLoader.LoadIcon(OfflineIconType.NormalReward, (int)type) is { } icon)
            onFinished(new PictureAsset(icon, null));
        else if (string.IsNullOrEmpty(url))
            onFinished(null);
        else
            PictureDownloader.Inst.GetRes(url, ResEnum.Pic, place, entry => onFinished(new PictureAsset(entry.sprite, entry.texture)), () => onFinished(null));
    }

    /// <summary>The packaged icon of an item, when it has one.</summary>
    public static void Load(Common.ItemType item, Action<Sprite> onFinished)
    {
        if (item is not (Common.ItemType.Coin or Common.ItemType.Jewel or Common.ItemType.TravelFunGold or Common.ItemType.TravelFunPower))
            return;
        if (OfflineIconLoader.LoadIcon(OfflineIconType.NormalReward, (int)item) is { } icon)
            onFinished(icon);
    }

    public static GifAtlasInfo ConvertGifAtlasInfo(string? json) => GifAtlasInfo.Read(json);

    // Lists

    /// <summary>The place among the visible siblings, counted from the last, which is 1; −1 for a hidden node.</summary>
    public static int GetVisibleSiblingRankFromBottom(Node node)
    {
        if (node.Parent == null || !node.ActiveSelf)
            return -1;
        return node.Parent.Children.Skip(node.SiblingIndex).Count(sibling => sibling.ActiveSelf);
    }

    public static bool Check<T>(IReadOnlyCollection<T>? sequence, int index) => sequence != null && index >= 0 && index < sequence.Count;

    public static T GetSafeValue<T>(T[] array, int index, T @default) => Check(array, index) ? array[index] : @default;

    public static string Combine<T>(IEnumerable<T> list, string separator) => string.Join(separator, list);

    /// <summary>Shows one node for each item and hides the others.</summary>
    public static void SetActiveByDatas<T>(IReadOnlyList<Node> nodes, IReadOnlyList<T>? datas, Action<Node, T>? callback = null)
    {
        for (var i = 0; i < nodes.Count; i++)
        {
            var isUsed = i < datas?.Count;
            nodes[i].SetActive(isUsed);
            if (isUsed)
                callback?.Invoke(nodes[i], datas![i]);
        }
    }
}
