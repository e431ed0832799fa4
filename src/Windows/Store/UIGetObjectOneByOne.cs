using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>Shows what the player has got, one thing after the other.</summary>
public sealed class UIGetObjectOneByOne : PopupUIBase, IOpensWith<UIGetObjectData>
{
    [Bind] readonly Node titles = null!;
    [Bind] readonly Text content = null!;
    [Bind] readonly Image image = null!;
    [Bind] readonly Button btnLeft = null!;
    [Bind] readonly Button btnRight = null!;

    UIGetObjectData data = new();
    int index;

    protected override void InitComponent()
    {
        Bind(btnLeft, ShowNext);
        Bind(btnRight, () =>
        {
            DestroyUIForm();
            data.ButtonCancel?.Invoke();
        });
    }

    /// <summary>Leaves it where one can, and otherwise shows what comes next.</summary>
    public override bool GoBack()
    {
        TapByKey(btnRight.Node.ActiveSelf ? btnRight : btnLeft);
        return true;
    }

    public void Display(UIGetObjectData arg)
    {
        (data, index) = (arg, 0);
        Refresh();
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.rewards);
    }

    void ShowNext()
    {
        if (++index < data.items.Count)
        {
            Refresh();
            return;
        }
        DestroyUIForm();
        data.ButtonOK?.Invoke();
    }

    void Refresh()
    {
        foreach (var (place, title) in titles.Children.Index())
            title.SetActive(place == (int)data.titleType);
        content.Node.SetActive(!string.IsNullOrEmpty(data.content));
        if (content.Node.ActiveSelf)
            content.Content = Say(data.content!, data.contentFormatArgs ?? []);
        image.LoadMark(data.items.ElementAtOrDefault(index)?.url);
        Name(btnLeft, index >= data.items.Count - 1 ? Say("view") : string.Create(CultureInfo.InvariantCulture, $"{Say("next")} {index + 1}/{data.items.Count}"));
        btnRight.Node.SetActive(data.btnNameCancel.Length > 0 && index < data.items.Count);
        if (btnRight.Node.ActiveSelf)
            Name(btnRight, Say(data.btnNameCancel));
    }

    static void Name(Button button, string name) => button.Node.FindBelow("Text")!.GetComponent<Text>()!.Content = name;
}
