using SkiaSharp;
using Vorna;
using Vorna.Engine;

namespace Game.Hall.PlayerInfo;

/// <summary>Something whose look follows the <see cref="StyleGroup"/> above it, if there is one.</summary>
public abstract class StyleBase : Component
{
    StyleGroup? group;
    bool isDressed;

    protected abstract void OnNotify(PlayerInfoThemeBundle theme);

    /// <summary>As the template has it.</summary>
    protected abstract void OnLoadDefault();

    protected override void OnCreated()
    {
        group = GetComponentInParent<StyleGroup>();
        group?.AddComp(this);
    }

    protected override void OnEnabled() => Notify();

    protected override void OnDestroyed() => group?.RemoveComp(this);

    public void Notify()
    {
        if (group?.Theme is { } theme)
            OnNotify(theme);
        else if (isDressed)
            OnLoadDefault();
        isDressed = group?.Theme != null;
    }
}

/// <summary>What a text says, by which a style colours it.</summary>
public enum StyleTextEnum
{
    Title,
    SecondTitle,
    Name,
    GiftTxt,
    MainName,
    Describe,
    GameNormal,
    GameDescribe,
    GameName,
    CardNormal,
    CardSecond,
}

public sealed class StyleTextNew : StyleBase
{
    static readonly string[] keys =
    [
        "txt_title", "txt_second_title", "txt_name", "txt_gift_text", "txt_main_name", "txt_describe", "txt_game_normal", "txt_game_describe",
        "txt_game_name", "txt_card_normal", "txt_card_second",
    ];

    [Bind] readonly StyleTextEnum role;

    Text target = null!;
    SKColor usual;

    protected override void OnCreated()
    {
        target = GetComponent<Text>()!;
        usual = target.Color;
        base.OnCreated();
    }

    protected override void OnNotify(PlayerInfoThemeBundle theme) => target.Color = theme.GetConfigColor(keys[(int)role], 0);

    protected override void OnLoadDefault() => target.Color = usual;
}

/// <summary>A ground that a style fills anew.</summary>
public sealed class StyleImageNew : StyleBase
{
    [Bind] readonly string key = "";

    Image target = null!;
    string usual = "";

    protected override void OnCreated()
    {
        target = GetComponent<Image>()!;
        usual = target.Fill;
        base.OnCreated();
    }

    protected override void OnNotify(PlayerInfoThemeBundle theme) => target.Fill = theme.GetConfigValue(key, 0) is { Length: > 0 } fill ? fill : usual;

    protected override void OnLoadDefault() => target.Fill = usual;
}

/// <summary>A sign in the colour of the words beside it.</summary>
public sealed class StyleImageColorNew : StyleBase
{
    [Bind] readonly string colorKey = "";

    Image target = null!;
    SKColor usual;

    protected override void OnCreated()
    {
        target = GetComponent<Image>()!;
        usual = target.Color;
        base.OnCreated();
    }

    protected override void OnNotify(PlayerInfoThemeBundle theme) => target.Color = theme.GetConfigColor(colorKey, 0);

    protected override void OnLoadDefault() => target.Color = usual;
}
