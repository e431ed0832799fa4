using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>A bubble beside a closed box that tells what is in it. It goes by itself, or with the next tap.</summary>
public sealed class UIUnpackInfo : PopupUIBase, IOpensWith<UnpackInfo>
{
    const float ToastTime = 2, Padding = 20, Gap = 12;

    [Bind("Panel/body")] readonly Node body = null!;
    [Bind] readonly Node arrow = null!;
    [Bind] readonly Node title = null!;
    [Bind("title/text")] readonly Text txtTitle = null!;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.PopUp, UIFormShowMode.Normal, UIFormLucenyType.None);

    public void Display(UnpackInfo info)
    {
        body.ShowRows(info.rewards, static (cell, reward) => cell.GetComponent<RewardWidget>()!.Load(reward.imgUrl, (LocalAssetType)reward.type, reward.value, reward.count));
        title.SetActive(info.title.Length > 0);
        txtTitle.Content = info.title;
        LayoutRebuilder.Now(body);
        LayoutRebuilder.Now(title);
        Put(info);
        After(ToastTime, CloseUIForm);
    }

    /// <summary>It never leaves the screen, and its arrow points at the box all the same.</summary>
    void Put(UnpackInfo info)
    {
        var side = info.anchoredType == UnpackInfo.AnchoredType.Bottom ? 1 : -1;
        // The panel itself still grows.
        var box = m_panel.Parent!.WorldToLocal(info.anchored);
        var edge = box.Y + side * (info.size.Y / 2 + Gap);
        Put(body, new Vector2(box.X, edge + side * body.Size.Y / 2));
        Put(title, body.LocalPosition + new Vector2(0, body.Size.Y / 2));
        arrow.LocalPosition = new Vector2(box.X, edge);
    }

    void Put(Node part, Vector2 place)
    {
        var room = m_panel.Size / 2 - part.Size / 2 - new Vector2(Padding);
        part.LocalPosition = Vector2.Clamp(place, -room, room);
    }
}
