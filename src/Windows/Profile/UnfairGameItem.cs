using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>The other players of the table, to tell who played together.</summary>
public sealed class UnfairGameItem : Component
{
    [Bind("members/*")] readonly Toggle[] m_members = null!;

    static LDGameManager Game => LDGameManager.Inst;

    public void SetMembers()
    {
        var others = Game.GamePlayers.Where(static player => player.Idx != PlayerData.Inst.id).ToList();
        for (var place = 0; place < m_members.Length; place++)
        {
            var member = m_members[place];
            member.SetWithoutEvent(false);
            member.Node.SetActive(place < others.Count);
            if (place < others.Count)
                Show(member.Node, others[place]);
        }
    }

    static void Show(Node member, LDPlayerInfo player)
    {
        member.Name = player.Idx.ToString(CultureInfo.InvariantCulture);
        member.FindBelow("who")!.GetComponent<EmojiText.EmojiText>()!.Content = player.ShowInfo?.fPlayerInfo?.nikeName ?? "";
        member.FindBelow("piece")!.GetComponent<Image>()!.Sprite = Pictures.Load($"Textures/Look/piece-{LDTools.PictureName(player.MapArea)}");
    }

    /// <summary>Who was chosen at another table isn't shown any more.</summary>
    public List<int> GetChooseMember() =>
        [.. m_members.Where(static member => member is { IsOn: true, Node.ActiveInHierarchy: true }).Select(static member => int.Parse(member.Node.Name, CultureInfo.InvariantCulture))];
}
