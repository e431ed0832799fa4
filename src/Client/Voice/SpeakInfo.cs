namespace Vorna;

/// <summary>Somebody speaks: who, as a text that ends in his number, and how loud, from 0 to 255.</summary>
public readonly record struct SpeakInfo(string id, float volume);
