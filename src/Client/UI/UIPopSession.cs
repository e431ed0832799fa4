namespace Vorna;

public sealed record UIPopSession(PopIndex index);
