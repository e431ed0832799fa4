using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Opens beside a tab of the chat that is held: which channels have a tab.</summary>
public sealed class MessageChannelSetting : Component
{
    const string Page = "left_message_menu";

    /// <summary>So far from the tab's beginning it opens.</summary>
    const float Aside = 60;

    [Bind("messageTab")] readonly TabGroup messageChannel = null!;
    [Bind("messageTab/all")] readonly Node tabAll = null!;
    [Bind("messageTab/game")] readonly Node tabGame = null!;
    [Bind("messageTab/world")] readonly Node tabGlobal = null!;
    [Bind("channels")] readonly Node activeObjectNode = null!;
    [Bind("channels/away")] readonly Button away = null!;
    [Bind("channels/menu")] readonly Node positionNode = null!;
    [Bind("channels/menu/game/toggle")] readonly Toggle game_toggle = null!;
    [Bind("channels/menu/world")] readonly Node WorldNode = null!;
    [Bind("channels/menu/world/toggle")] readonly Toggle world_toggle = null!;

    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    protected override void OnCreated()
    {
        foreach (var (tab, number, name) in ((Node, string, string)[])[(tabAll, "3000076", "room_message_button"), (tabGame, "3000077", "entertainment_button"), (tabGlobal, "3000078", "world_button")])
            EventTriggerListener.Get(tab).RegisterLongClick(_ =>
            {
                Open(tab);
                TrackEventManager.TagExpo(number, name, Page);
            });
        away.onClick.Add(() => WindowMotion.Show(activeObjectNode, false));
        game_toggle.onChanged.Add(isOn =>
        {
            RoomMessageData.showsGames = isOn;
            Follow(isOn, RoomMessageData.GameTab, "entertainment", "100606", "100607");
        });
        world_toggle.onChanged.Add(isOn =>
        {
            RoomMessageData.showsWorld = isOn;
            Follow(isOn, RoomMessageData.WorldTab, "world", "100608", "100609");
        });
    }

    protected override void OnDisabled() => activeObjectNode.SetActive(false);

    void Open(Node tab)
    {
        game_toggle.SetWithoutEvent(RoomMessageData.showsGames);
        world_toggle.SetWithoutEvent(RoomMessageData.showsWorld);
        WorldNode.SetActive(Talk.showWorldChannel);
        WindowMotion.Show(activeObjectNode, true, positionNode);
        var place = tab.LocalToWorld(new Vector2(tab.ReadsFromRight ? tab.Rect.Max.X - Aside : tab.Rect.X + Aside, 0));
        positionNode.Position = positionNode.Position with { X = place.X };
    }

    /// <summary>A channel that comes is read at once. One that goes while it is read makes way for the room's own, which the chat itself sees to.</summary>
    void Follow(bool isOn, int tab, string channel, string startNumber, string closeNumber)
    {
        if (isOn)
            messageChannel.index = tab;
        TrackEventManager.TagClick(Page, isOn ? $"{channel}_start_click" : $"{channel}_close_click", isOn ? startNumber : closeNumber);
    }
}
