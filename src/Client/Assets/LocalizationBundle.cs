namespace Vorna;

/// <summary>A text table that came from the server; its id is the name of the table that it replaces.</summary>
public sealed record LocalizationBundle(string id, string json, long timeStamp);
