using System.Globalization;
using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>A member has reached a new level in the club of a room. Whoever opens it says first what it shows.</summary>
public sealed class UIPlayerUpgrade : PopupUIBase
{
    const float Rise = 0.6f;

    public enum AnimationType
    {
        Animation1 = 0,
        Animation2 = 1,
    }

    sealed class Settings
    {
        public AnimationType Animation;
        public int Level;
        public string Content = "";
        public Action? Confirmed;
    }

    static readonly AppStatic<Settings> settings = new(static () => new Settings());

    [Bind] readonly Button btn_confirm = null!;
    [Bind] readonly Text text_level = null!;
    [Bind] readonly Text text_content = null!;
    [Bind] readonly Node crest = null!;

    public static ref AnimationType animationType => ref settings.Value.Animation;

    public static ref int level => ref settings.Value.Level;

    public static ref string content => ref settings.Value.Content;

    public static ref Action? OnConfirmClickEvent => ref settings.Value.Confirmed;

    protected override void InitComponent() => Bind(btn_confirm, () =>
    {
        CloseUIForm();
        OnConfirmClickEvent?.Invoke();
    });

    protected override void UpdateInfo()
    {
        text_level.Content = level.ToString(CultureInfo.InvariantCulture);
        if (content.Length > 0)
            text_content.Content = content;
        else
            text_content.Key = "room_member_level_up";
        content = "";
        crest.Scale = Vector2.Zero;
        crest.ScaleTo(1, Rise).With(animationType == AnimationType.Animation1 ? Eases.OutBack : Eases.OutSine);
    }
}
