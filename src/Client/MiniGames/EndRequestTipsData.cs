namespace MiniGame;

/// <summary>What follows when the player sends his result once more, or gives it up.</summary>
public sealed record EndRequestTipsData(Action? ConfirmAction, Action? CancelAction = null);
