namespace Vorna.LocalServer;

/// <summary>What an endpoint answers that can refuse: data as the client reads it, or a <see cref="Refusal"/>.</summary>
public readonly struct Answer<T> : IAnswer
{
    Answer(object? value) => Value = value;

    public object? Value { get; }

    public static implicit operator Answer<T>(T data) => new(data);

    public static implicit operator Answer<T>(Refusal refusal) => new(refusal);
}

/// <summary>An answer of whatever type, for the router.</summary>
interface IAnswer
{
    /// <summary>The data or the <see cref="Refusal"/>.</summary>
    object? Value { get; }
}
