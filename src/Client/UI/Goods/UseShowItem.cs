using Vorna.Engine;

namespace Vorna;

/// <summary>Something of the player's own that he can use: it says whether he does, and for how long it is still his. It belongs to the template "Widgets/OwnedThing".</summary>
public sealed class UseShowItem : BaseBehaviour
{
    [Bind] readonly Image back = null!;
    [Bind] readonly Image icon = null!;
    [Bind] readonly Node defaultImage = null!;
    [Bind] readonly ScrollName text_name = null!;
    [Bind] readonly Text text_timer = null!;
    [Bind] readonly Node inUse = null!;

    public long ThingId { get; private set; }

    public Listeners<long> onSelect { get; } = new();

    protected override void OnCreated() => Bind(GetComponent<Button>(), () => onSelect.Invoke(ThingId));

    /// <param name="expireTime">Server seconds; 0 for never.</param>
    public void Show(long id, string name, string? url, long expireTime, bool isUsing, bool isSelected)
    {
        ThingId = id;
        back.Style = isUsing ? "card used" : isSelected ? "row self" : "card";
        text_name.Name = name;
        inUse.SetActive(isUsing);
        text_timer.Node.SetActive(!isUsing);
        text_timer.Content = expireTime == 0 ? LocalizationManager.GetLocalizationData("ids_ui_for_ever") : THelper.MaxTimeType(expireTime - TimeHelper.ServerSeconds);
        defaultImage.SetActive(!string.IsNullOrEmpty(url));
        icon.LoadUrl(url, onFinish: success => defaultImage.SetActive(!success));
    }
}
