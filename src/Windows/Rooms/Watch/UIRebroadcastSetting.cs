using System.Numerics;
using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Which games the room wants to see. Each group keeps at least one choice, and every change holds at once.</summary>
public sealed class UIRebroadcastSetting : MovePopup
{
    [Bind] readonly Node content = null!;
    [Bind] readonly Node Types = null!;
    [Bind] readonly Node Modes = null!;
    [Bind] readonly Node Pays = null!;

    RespGameLiveConf? config;
    RespGameLiveSetting? setting;
    bool isDrawn;

    static RebroadcastData Show => RebroadcastLogic.Inst.LogicData;

    protected override void RegisterEvents()
    {
        Hear(Show.config, SetConfig);
        Hear(Show.setting, OnSettingValueChanged);
    }

    protected override void UpdateInfo()
    {
        (config, setting, isDrawn) = (null, null, false);
        content.SetActive(false);
        RoomLogic.Inst.RequestGameLiveConfig();
        RoomLogic.Inst.RequestGameLiveSetting(0, [], [], []);
    }

    /// <summary>Back to what else can be done.</summary>
    protected override void OnCloseBtnDown()
    {
        DestroyUIForm();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRebroadcastManager);
    }

    void SetConfig(RespGameLiveConf? offer)
    {
        config = offer;
        Ready();
    }

    /// <summary>The same once more: a change was refused, and what holds is shown again.</summary>
    void OnSettingValueChanged(RespGameLiveSetting? chosen)
    {
        isDrawn &= chosen != setting;
        setting = chosen;
        Ready();
    }

    /// <summary>Offer and choice come in any order.</summary>
    void Ready()
    {
        if (isDrawn || config == null || setting == null)
            return;
        isDrawn = true;
        RefreshSettingUI(RebroadcastSettingConfig.Read(config.ShowConf));
        content.SetActive(true);
    }

    void RefreshSettingUI(RebroadcastSettingConfig names)
    {
        Fill(Types, [.. names.GameTypes.Select(static name => name.Own)], config!.Types, setting!.Types);
        Fill(Modes, [.. names.GameModes.Select(static name => name.Own)], config.Modes, setting.Modes);
        Fill(Pays, [.. names.Pays.Select(static pay => pay % 1000 == 0 ? $"{pay / 1000}K" : $"{pay}")], config.Pays, setting.Pays);
    }

    /// <summary>Names and values stand side by side; a name without a value can't be chosen.</summary>
    void Fill<T>(Node group, string[] names, List<T> offered, List<T> chosen)
    {
        group.ShowRows(names.Take(offered.Count).ToArray(), (node, name) =>
        {
            var option = node.GetComponent<WatchOption>()!;
            option.Show(name, chosen.Contains(offered[node.SiblingIndex]));
            option.Tapped = () => Choose(group, option);
        });
        Arrange(group);
    }

    /// <summary>In lines, as words are.</summary>
    static void Arrange(Node group)
    {
        const float gap = 20, line = 114;
        var place = Vector2.Zero;
        foreach (var option in group.Children.Where(static option => option.ActiveSelf))
        {
            var width = option.GetComponent<WatchOption>()!.Width;
            if (place.X > 0 && place.X + width > group.Size.X)
                place = new(0, place.Y - line);
            option.SizeDelta = option.SizeDelta with { X = width };
            option.AnchoredPosition = place;
            place.X += width + gap;
        }
        group.GetComponent<LayoutElement>()!.PreferredHeight = line - place.Y - 2;
    }

    static WatchOption[] OptionsOf(Node group) => [.. group.Children.Where(static option => option.ActiveSelf).Select(static option => option.GetComponent<WatchOption>()!)];

    void Choose(Node group, WatchOption option)
    {
        if (!RebroadcastLogic.Check() || option.IsOn && OptionsOf(group).Count(static other => other.IsOn) < 2)
            return;
        option.Turn(!option.IsOn);
        RoomLogic.Inst.RequestGameLiveSetting(1, Chosen(Modes, config!.Modes), Chosen(Pays, config.Pays), Chosen(Types, config.Types));
    }

    static List<T> Chosen<T>(Node group, List<T> offered) => [.. OptionsOf(group).Index().Where(static option => option.Item.IsOn).Select(option => offered[option.Index])];
}
