using Vorna.Engine;

namespace ChatRoom;

/// <summary>The owner's word for somebody: a singer, a helper. Each picture number has its colour and its sign.</summary>
public sealed class DeckLabelTag : Component
{
    static readonly (string Style, string Icon)[] looks =
    [
        ("tag purple", "headphones-fill"), ("tag pink", "microphone-fill"), ("tag saffron", "lightbulb-fill"), ("tag blue", "hand-waving-fill"), ("tag red", "star-fill"),
        ("tag lagoon", "note-pencil-fill"),
    ];

    [Bind] readonly Image icon = null!;
    [Bind] readonly Text text = null!;

    public void Show(int labelId) => Show(RoomLogic.Inst.LogicData.deckLabelList.Value?.Find(labelId));

    /// <param name="label">Null for none.</param>
    public void Show(Web.DeckLabel? label)
    {
        Node.SetActive(label != null);
        if (label == null)
            return;
        var (style, sign) = looks[Math.Clamp(label.ImgId - 1, 0, looks.Length - 1)];
        GetComponent<Image>()!.Style = style;
        icon.Sprite = Pictures.Load($"Textures/Icons/{sign}");
        text.Content = Text.Literal(label.Content ?? "");
    }
}
