namespace Vorna.LocalServer;

/// <summary>What is answered where it can also be refused: data as the client reads it, or a <see cref="Refusal"/>; in the chat rooms a code.</summary>
public readonly struct Answer<T> : IAnswer
{
    Answer(object? value) => Value = value;

    public object? Value { get; }

    public static implicit operator Answer<T>(T data) => new(data);

    public static implicit operator Answer<T>(Refusal refusal) => new(refusal);

    public static implicit operator Answer<T>(Enums.Code code) => new(code);

    public static implicit operator Answer<T>(RoomRefusal refusal) => new(refusal);
}

/// <summary>An answer of whatever type, for the router.</summary>
interface IAnswer
{
    /// <summary>The data or why there is none.</summary>
    object? Value { get; }
}
