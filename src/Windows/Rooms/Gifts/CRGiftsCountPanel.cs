using System.Globalization;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>How many pieces go at a time. Each label is named after its number.</summary>
public sealed class CRGiftsCountPanel : Component
{
    const int Least = -1, Most = 199;

    [Bind] readonly Node Txts = null!;
    [Bind] readonly Button Close = null!;

    /// <summary>Takes the number; without it the panel of gifts does.</summary>
    public Action<int>? OnChoose { get; set; }

    protected override void OnCreated()
    {
        foreach (var label in Txts.Children)
            label.GetComponent<Button>()!.onClick.Add(() => Choose(label.Name));
        Close.onClick.Add(() => WindowMotion.Show(Node, false));
    }

    void Choose(string name)
    {
        var number = int.Parse(name, CultureInfo.InvariantCulture);
        (OnChoose ?? RoomGiftLogic.Inst.LogicData.SetSendCount)(number is >= Least and <= Most ? number : 1);
        WindowMotion.Show(Node, false);
    }
}
