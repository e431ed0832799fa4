using System.Globalization;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Tells at the upper edge who has just bombed or robbed the player.</summary>
public sealed class TravelAttackMessage : BaseBehaviour, IDisplay
{
    [Bind] readonly HeadInfo headInfo = null!;
    [Bind] readonly Text message = null!;

    /// <summary>By the kind of the attack.</summary>
    [Bind] readonly Node attackType = null!;

    [Bind] readonly Node goCash = null!;
    [Bind] readonly Text txtNum = null!;

    public void Display(params object?[] args)
    {
        if (args.FirstOrDefault() is not TopNoticeData notice)
            return;
        if (notice.playerInfo is { } attacker)
            headInfo.Show(attacker.Idx, attacker.faceUrl, attacker.faceId);
        var kind = notice.args?.FirstOrDefault() is AttackType type ? type : AttackType.AttackTypeNone;
        foreach (var (index, picture) in attackType.Children.Index())
            picture.SetActive(index == (int)kind);
        message.Content = notice.message;
        goCash.SetActive(kind == AttackType.AttackTypeMascot);
        txtNum.Content = notice.args?.ElementAtOrDefault(1) is long taken ? $"−{taken.ToString("#,0", CultureInfo.InvariantCulture)}" : "";
    }
}
