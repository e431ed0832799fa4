namespace Vorna;

/// <summary>Asks for the agreement; its text leads to the terms and to the notice.</summary>
public sealed class UIPrivacyAsk : UIMsgBox;
