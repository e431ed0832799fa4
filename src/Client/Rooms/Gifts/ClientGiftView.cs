using Vorna;
using Web;
using Xclient;

namespace ChatRoom;

/// <summary>A gift as notices tell of it. Its combo grows while others are added to it.</summary>
public sealed class ClientGiftView(GiftView view)
{
    public readonly BindProperty<int> combo = new();

    public GiftView GiftView => view;
    public long GetId() => view.Id;
    public string? GetName() => view.Name;
    public string? GetImage() => view.Image;
    public int GetPrice() => view.Price;
    public GiftType GetGiftType() => view.giftType;
    public int GetNum() => view.Num;
    public int GetCombo() => Math.Max(1, combo.Value);
    public int GetTotalNum() => GetNum() * GetCombo();

    public void AddCombo(int value) => combo.ForceValue = value;
}

/// <summary>A gift as the room's list has it.</summary>
public sealed class ClientGiftProp(Prop prop)
{
    public long GetId() => prop.Id;
    public string? GetName() => prop.Name;
    public int GetPrice() => prop.Price;
    public int GetCut() => prop.Cut;
    public int GetGiftType() => prop.GiftType;
    public int GetRegion() => prop.Region;
    public string? GetActivityRegions() => prop.ActivityRegions;
    public string? GetDesc() => prop.Desc;
    public bool CanCombo => prop.Continuation == 1;
}
