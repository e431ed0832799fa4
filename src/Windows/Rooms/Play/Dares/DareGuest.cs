using System.Globalization;
using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Who was drawn, what he does now, and how long he has for it.</summary>
public sealed class DareGuest : Component
{
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Text words = null!;
    [Bind] readonly Text time = null!;

    long end;

    /// <param name="key">Takes his name.</param>
    public void Show(string key)
    {
        if (TruthOrDareLogic.Inst.LogicData is not { guest: { } guest, gameModel.Value: { } game } data)
            return;
        head.Show((int)guest.userId, guest.headPhoto, guest.headStyle);
        words.Content = data.IsGuest ? LocalizationManager.GetLocalizationData(key + "_you")
            : TextFormat.Fill(LocalizationManager.GetLocalizationData(key), KestroHelper.OptimizeName(guest.Name, 12));
        // With a long name it is too wide for the place between the buttons at the corners, and lies below them, a little smaller.
        var isWide = words.PreferredWidth > 416;
        (Node.AnchoredPosition, Node.Scale) = (new Vector2(0, isWide ? -148 : -100), isWide ? new(0.94f) : Vector2.One);
        end = game.stateStartAt + game.stateDuration;
        ShowTime();
    }

    protected override void OnUpdate() => ShowTime();

    void ShowTime() => time.Content = TimeSpan.FromSeconds(Math.Max(0, end - TimeHelper.ServerSeconds)).ToString(@"m\:ss", CultureInfo.InvariantCulture);
}
