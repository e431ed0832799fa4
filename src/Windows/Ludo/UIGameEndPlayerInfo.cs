using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>One player's row in the result.</summary>
public sealed class UIGameEndPlayerInfo : Component
{
    [Bind] readonly Image medal = null!;
    [Bind] readonly Text rank = null!;
    [Bind] readonly Image back = null!;
    [Bind] readonly EndHead line = null!;

    public EndHead Line => line;

    public void SetInfo(GameResultInfo info, bool sensitive)
    {
        back.Style = EndHead.IsShown(info) ? "row self" : "row";
        medal.Node.SetActive(info.rank is >= 0 and < 3);
        medal.Sprite = Pictures.Load($"Textures/Emoji/medal{Math.Clamp(info.rank, 0, 2) + 1}");
        rank.Node.SetActive(info.rank > 2);
        rank.Content = (info.rank + 1).ToString(CultureInfo.InvariantCulture);
        line.SetHead(info, sensitive);
    }
}
