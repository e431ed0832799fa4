using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>The club of a room's member, in the colours of his level. It belongs to the template "Widgets/ClubTag".</summary>
public sealed class ClubTagShow : Component
{
    const int Owner = 1, Member = 3, OwnersLevel = 45;

    /// <summary>The last levels of all colours but the highest.</summary>
    static readonly int[] steps = [7, 14, 19, 25, 30, 35, 40];

    /// <summary>The pictures stretch between these edges.</summary>
    static readonly SKRectI edges = new(60, 0, 32, 0);

    /// <summary>The room before and after its letters, and its height.</summary>
    const float Lead = 60, Tail = 24, Height = 60;

    [Bind] readonly Image background = null!;
    [Bind] readonly Text text = null!;

    /// <param name="role">As the rooms number it; guests have no club.</param>
    public void Show(int role, int memberLevel, string? club)
    {
        Node.SetActive(role is >= Owner and <= Member);
        var level = role == Owner ? OwnersLevel : memberLevel;
        var picture = Pictures.Load($"Textures/Marks/club-{1 + steps.Count(step => step < level)}")!;
        background.Sprite = new Sprite(picture.Texture, picture.Area, picture.Name) { Border = edges };
        text.Content = string.IsNullOrEmpty(club) ? LocalizationManager.GetLocalizationData("ids_ui_club") : club;
        Node.Size = new(Lead + text.PreferredWidth + Tail, Height);
    }
}
