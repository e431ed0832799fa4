using System.Numerics;
using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>A thing in the backpack: what can be done with it, and whether he has seen it.</summary>
public sealed class BagObjectShow : Component
{
    const float Breath = 0.85f;

    [Bind] readonly Image kind = null!;
    [Bind("kind/text")] readonly Text kindText = null!;
    [Bind] readonly Node m_New = null!;
    [Bind] readonly Node img_icon = null!;
    [Bind] readonly Particles m_CompoundEffect = null!;

    Action<BagObjectShow>? onClick;
    bool isChosen;

    public GoodsItem? Item { get; private set; }

    protected override void OnCreated() => GetComponent<ObjectShowBase>()!.onClick.Add(_ => Click());

    protected override void OnEnabled() => Hear(EventManager.Inst.OnBagItemFocusRefresh, OnFocus);

    void OnFocus(long id)
    {
        if (Item?.id == id)
            onClick?.Invoke(this);
    }

    public void Click()
    {
        if (!isChosen)
            onClick?.Invoke(this);
    }

    public void Show(GoodsItem item, bool isFocused, bool isNew, Action<BagObjectShow> onChoose)
    {
        (Item, onClick) = (item, onChoose);
        GetComponent<ObjectShowBase>()!.Show(item.id, item.Name, item.ImgUrl, item.Num, item.ExpireAt);
        var (word, colour) = item.Kind switch
        {
            BagObjectType.Gift => ("bag_gift", "#E03B82"),
            BagObjectType.Piece => ("bag_piece", "#6B3BD6"),
            _ => ("bag_use", "#1FA455"),
        };
        kind.Fill = colour;
        kindText.Content = LocalizationManager.GetLocalizationData(word);
        m_New.SetActive(isNew);
        ShowFocus(isFocused);
    }

    public void ShowFocus(bool isFocused)
    {
        if (isChosen == isFocused)
            return;
        isChosen = isFocused;
        GetComponent<Image>()!.Style = isFocused ? "row self" : "card";
        img_icon.KillTweens();
        img_icon.Scale = Vector2.One;
        if (isFocused)
            img_icon.ScaleTo(Breath, 1).With(Eases.InOutSine).Repeat(backAndForth: true, times: 7);
    }

    public void PlayCompound() => m_CompoundEffect.Play();
}
