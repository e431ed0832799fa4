using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>The moving tags on goods, side by side.</summary>
public sealed class StoreTags : Component
{
    public void Show(IEnumerable<int> tags)
    {
        List<int> shown = [.. tags];
        Node.SetActive(shown.Count > 0);
        Node.ShowRows(shown, static (cell, tag) =>
        {
            cell.SetActive(false);
            cell.GetComponent<ItemTagWidget>()!.UpdateTag((GoodsTagType)tag);
        });
    }
}
