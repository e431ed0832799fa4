using System.Diagnostics.CodeAnalysis;
using System.IO.Compression;
using ProtoBuf.Meta;

namespace Vorna;

/// <summary>Turns messages into bytes and back.</summary>
public static class Messages
{
    static readonly RuntimeTypeModel Model = CreateModel();

    static RuntimeTypeModel CreateModel()
    {
        var model = RuntimeTypeModel.Default;
        // Compiling a serializer for each type costs seconds at start and saves microseconds per message.
        model.AutoCompile = false;
        // Whoever needs a type that another thread is looking at waits for it. With a limit, a slow machine would lose the message.
        model.MetadataTimeoutMilliseconds = int.MaxValue;
        return model;
    }

    /// <summary>Builds what the first message needs, so that it leaves without a pause. Meant for a worker at start.</summary>
    public static void Prepare()
    {
        Decode<GameHall.LoginRequest>(Encode(new GameHall.LoginRequest { Token = "", clientVersion = "" }));
        var reply = new GameHall.LoginResponse
        {
            Info = new GameHall.SelfPlayerInfo { playerShowInfo = new GameHall.PlayerShowInfo() },
            matchInfo = new GameHall.MatchInfo(),
        };
        Decode<GameHall.LoginResponse>(Encode(reply));
    }

    /// <summary>Looks at types of messages whose first use would keep a frame waiting. Meant for a worker.</summary>
    public static void Prepare(IEnumerable<Type> types)
    {
        foreach (var type in types)
            Encode(Create(type));
    }

    public static byte[] Encode(object message)
    {
        // A buffer writer would take twice as long: for it the serializer measures every part before it writes it.
        using var body = new MemoryStream();
        Model.Serialize(body, message);
        return body.ToArray();
    }

    /// <summary>The same, packed by gzip, for lists that can be long.</summary>
    public static byte[] EncodePacked(object message) => Pack(Encode(message));

    public static byte[] Pack(ReadOnlySpan<byte> content)
    {
        using var packed = new MemoryStream();
        using (var zip = new GZipStream(packed, CompressionLevel.Fastest))
            zip.Write(content);
        return packed.ToArray();
    }

    /// <summary>Throws when the body is not a message of the type. An empty body is a message without a field.</summary>
    public static object Decode(Type type, ReadOnlySpan<byte> body)
    {
        if (body.IsEmpty)
            return Create(type);
        BodyCheck.Check(type, body);
        return Model.Deserialize(type, body);
    }

    public static T Decode<T>(ReadOnlySpan<byte> body) => (T)Decode(typeof(T), body);

    public static bool TryDecode(Type type, ReadOnlySpan<byte> body, [NotNullWhen(true)] out object? message,
        [NotNullWhen(false)] out Exception? failure)
    {
        try
        {
            message = Decode(type, body);
            failure = null;
            return true;
        }
        catch (Exception exception)
        {
            message = null;
            failure = exception;
            return false;
        }
    }

    public static bool TryDecode<T>(ReadOnlySpan<byte> body, [NotNullWhen(true)] out T? message) where T : class
    {
        message = TryDecode(typeof(T), body, out var decoded, out _) ? (T)decoded : null;
        return message != null;
    }

    /// <summary>The message type of a full name such as "GameHall.LoginRequest".</summary>
    public static Type? TypeOf(string name) => typeof(Messages).Assembly.GetType(name);

    public static object Create(Type type) => Activator.CreateInstance(type)!;
}
