namespace Vorna;

/// <summary>The messages of one command: the request that the client sends and the reply or push that it gets.</summary>
/// <param name="Others">Older and other forms that share the number.</param>
public sealed record MessageRow<TCommand>(TCommand Command, Type? Request, Type? Reply, params Type[] Others)
    where TCommand : struct, Enum
{
    public IEnumerable<Type> Types => new[] { Request, Reply }.OfType<Type>().Concat(Others).Distinct();
}

/// <summary>Finds the messages of a protocol by command, by number and by name.</summary>
public sealed class MessageTable<TCommand>(MessageRow<TCommand>[] rows) where TCommand : struct, Enum
{
    readonly Dictionary<TCommand, MessageRow<TCommand>> byCommand = rows.ToDictionary(row => row.Command);
    readonly Dictionary<Type, TCommand> byReply = rows.Where(row => row.Reply != null).DistinctBy(row => row.Reply).ToDictionary(row => row.Reply!, row => row.Command);

    public IReadOnlyList<MessageRow<TCommand>> Rows => rows;

    public MessageRow<TCommand>? this[TCommand command] => byCommand.GetValueOrDefault(command);

    public MessageRow<TCommand>? this[int number] => this[(TCommand)Enum.ToObject(typeof(TCommand), number)];

    public MessageRow<TCommand>? this[string name] => Enum.TryParse<TCommand>(name, out var command) ? this[command] : null;

    /// <summary>The command under which the server sends a message; where commands share it, the first of them.</summary>
    public TCommand CommandOf(Type reply) => byReply.TryGetValue(reply, out var command) ? command : throw new ArgumentException($"{reply} has no command", nameof(reply));

    public static string NameOf(int number) => Enum.ToObject(typeof(TCommand), number).ToString()!;
}
