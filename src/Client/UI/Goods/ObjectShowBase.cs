using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>One of the things that somebody has or can get: picture, name and how many. It belongs to the template "Widgets/Thing".</summary>
public class ObjectShowBase : BaseBehaviour
{
    [Bind] readonly Image img_icon = null!;
    [Bind] readonly Node defaultIcon = null!;
    [Bind] readonly ScrollName text_name = null!;
    [Bind] readonly Text text_count = null!;
    [Bind] readonly Text text_time = null!;
    [Bind] readonly ItemTagWidget tag = null!;

    public long ThingId { get; private set; }

    public Listeners<ObjectShowBase> onClick { get; } = new();

    protected override void OnCreated() => Bind(GetComponent<Button>(), () => onClick.Invoke(this));

    /// <param name="until">Server seconds at which it ends; 0 for never.</param>
    public void Show(long id, string name, string? url, long count, long until = 0, GameHall.GoodsTagType? kind = null)
    {
        ThingId = id;
        text_name.Name = name;
        text_count.Content = string.Create(CultureInfo.InvariantCulture, $"×{count}");
        text_time.Node.Parent!.SetActive(until > 0);
        text_time.Content = until <= TimeHelper.ServerSeconds ? LocalizationManager.GetLocalizationData("expired") : THelper.MaxTimeType(until - TimeHelper.ServerSeconds);
        tag.UpdateTag(kind);
        defaultIcon.SetActive(!string.IsNullOrEmpty(url));
        img_icon.LoadUrl(url, onFinish: success =>
        {
            defaultIcon.SetActive(false);
            OnLoadedImage(success);
        });
    }

    protected virtual void OnLoadedImage(bool success)
    {
    }
}
