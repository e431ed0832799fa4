using Vorna.Engine;
using static Game.Config.CommentTagConfigData;

namespace Game;

/// <summary>Sets labels of all lengths in rows, as words in a text. What finds no room in the last row stays away.</summary>
public sealed class DynamicGridLayout : Component
{
    [Bind("rows")] readonly Node m_lineTarget = null!;
    [Bind("rowItem")] readonly DynamicRowItem m_rowItem = null!;

    readonly List<DynamicRowItem> list = [];

    public void InitGridItem(IReadOnlyList<CommentData>? tags)
    {
        Clear();
        m_rowItem.Node.SetActive(true);
        var (curLine, curWidth) = (0, 0f);
        for (var i = 0; i < tags?.Count && curLine < m_lineTarget.Children.Count; i++)
        {
            if (i == list.Count)
            {
                list.Add(m_rowItem.Node.Copy(Node).GetComponent<DynamicRowItem>()!);
                list[i].Node.Name = $"label{i + 1}";
            }
            var item = list[i];
            item.Node.SetActive(true);
            var width = item.UpdateContent(tags[i]);
            if (curWidth > 0 && curWidth + width > Node.Size.X)
                (curLine, curWidth) = (curLine + 1, 0);
            if (curLine == m_lineTarget.Children.Count)
            {
                item.Node.SetActive(false);
                break;
            }
            item.Node.SetParent(m_lineTarget[curLine]);
            curWidth += width + m_lineTarget[curLine].GetComponent<HBox>()!.Gap;
        }
        m_rowItem.Node.SetActive(false);
    }

    void Clear()
    {
        foreach (var item in list)
        {
            item.Node.SetActive(false);
            item.Node.SetParent(Node);
        }
    }
}
