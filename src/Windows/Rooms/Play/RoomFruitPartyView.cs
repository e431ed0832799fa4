using System.Globalization;
using Vorna;
using Vorna.Engine;
using VornaSwagger;

namespace ChatRoom;

/// <summary>The way to the fruit party, a game on a page of the web, as long as there is one for the player.</summary>
public sealed class RoomFruitPartyView : BaseBehaviour
{
    [Bind("fruit")] readonly Button btn = null!;
    [Bind("fruit/image")] readonly RawImage image = null!;
    [Bind("fruit/scrollName")] readonly ScrollName scrollName = null!;

    FruitGameConfigModel? model;

    /// <summary>Its place in the bar, counted from below.</summary>
    string Place => (Node.Children.Where(static entry => entry.ActiveSelf).Reverse().ToList().IndexOf(btn.Node) is var found and >= 0 ? found + 1 : -1).ToString(CultureInfo.InvariantCulture);

    protected override void OnCreated()
    {
        btn.onClick.Add(Open);
        Hear<FruitGameConfigModel?>(VornaSwaggerProtocal.FruitGameConfig, Show);
    }

    void Show(FruitGameConfigModel? party)
    {
        model = party;
        var isOpen = party is { isEnable: true } && PlayerData.Inst.level >= party.minLevel;
        WindowMotion.Show(btn.Node, isOpen);
        if (!isOpen)
            return;
        scrollName.Name = LocalizationManager.GetLocalizationData("record_1");
        image.LoadUrl(party!.imgUrl);
        TrackEventManager.TagExpo("3000091", "room_sidebar", "room_sidebar", "resource_position", Place, "resource_name", "fruit");
    }

    void Open()
    {
        if (Uri.TryCreate(model?.url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https")
            UIManager.Inst.ShowUIForms(UIDataMgr.UIWebAct, address.ToString());
        TrackEventManager.Tag("1000024", "button_click", "room_sidebar", 1, "btn_id", "100621", "resource_position", Place, "resource_name", "fruit");
    }
}
