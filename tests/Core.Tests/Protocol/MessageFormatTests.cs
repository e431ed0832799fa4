/*
 * Pins down how messages are written as protocol buffers and read back, byte for byte where it
 * matters. Expected bytes are given as hex with dashes, the form that BitConverter prints, and the
 * Bytes helper turns such text back into an array. Single cases cover defaults, unknown fields,
 * lists, maps and damaged input. A sweep then finds every message type by reflection, fills it
 * through Fill and Sample, which call each other, and checks that it survives the round trip.
 */
using System.Collections;
using System.Reflection;
using System.Text.Json;
using ProtoBuf;

namespace Vorna.Tests.Protocol;

public class MessageFormatTests
{
    /// <summary>
    /// A field begins with its number times 8 plus its wire type, so 38-00 is field 7 with the
    /// value 0 and 48-00 is field 9. Numbers are written in groups of seven bits, the lowest first:
    /// 300 is 44 + 2 × 128, which gives AC-02.
    /// </summary>
    public static TheoryData<string, object, string> Bodies => new()
    {
        { "a new request carries its command and every required number, not the texts never set",
            new GameHall.LoginRequest(), "08-0A-10-00-38-00" },
        { "an optional number set to 0 is written",
            new GameHall.LoginRequest { versionNum = 0 }, "08-0A-10-00-38-00-48-00" },
        { "an assigned null clears an optional text",
            new GameHall.LoginRequest { clientVersion = null }, "08-0A-10-00-38-00" },
        { "a heartbeat", new GameHall.HeartRequestAndResponse(), "08-7F" },
        { "a room request leaves out zeros, falses and empty texts", new Xclient.LogInReq(), "" },
        { "an empty packed list is written with length 0", new Kafka.UserUpdate(), "12-00" },
        { "a command that is no member keeps its number",
            new GameHall.HeartRequestAndResponse { Command = (GameHall.Command)300 }, "08-AC-02" }
    };

    /// <summary>
    /// The rows hold message objects, which a test runner cannot store as text, so they are made
    /// when the test runs and not while tests are being listed.
    /// </summary>
    [Theory]
    [MemberData(nameof(Bodies), DisableDiscoveryEnumeration = true)]
    public void IsWrittenAs(string what, object message, string bytes)
    {
        // The text only names the row in the results; this line puts the parameter to use.
        Assert.NotEmpty(what);
        Assert.Equal(bytes, BitConverter.ToString(Messages.Encode(message)));
    }

    [Fact]
    public void ClearedFieldDisappears()
    {
        var request = Messages.Decode<GameHall.LoginRequest>(Messages.Encode(new GameHall.LoginRequest { versionNum = 0 }));
        Assert.True(request.ShouldSerializeversionNum());
        // Resetting differs from assigning 0: the field counts as unset and its 48-00 vanishes,
        // while the required zeros are still written.
        request.ResetversionNum();
        Assert.Equal("08-0A-10-00-38-00", BitConverter.ToString(Messages.Encode(request)));
    }

    [Fact]
    public void MissingFieldsReadTheirDefaults()
    {
        // An empty body is accepted although required fields are missing, and each of them reads
        // as its default.
        var reply = Messages.Decode<GameHall.LoginResponse>([]);
        Assert.Equal(GameHall.OperateResult.Success, reply.Result);
        Assert.Equal(GameHall.ErrorCode.NoneErroe, reply.Code);
    }

    /// <summary>
    /// The first row adds fields 99 and 100, which the message does not declare, with the number 5
    /// and two bytes of text. The second holds -1, which takes ten bytes as a number of 64 bits.
    /// </summary>
    [Theory]
    [InlineData("08-7F-98-06-05-A2-06-02-68-69", "unknown fields stay behind the declared ones")]
    [InlineData("08-FF-FF-FF-FF-FF-FF-FF-FF-FF-01", "a negative value that is no member")]
    public void IsWrittenBackUnchanged(string bytes, string what)
    {
        Assert.NotEmpty(what);
        var message = Messages.Decode<GameHall.HeartRequestAndResponse>(Bytes(bytes));
        Assert.Equal(bytes, BitConverter.ToString(Messages.Encode(message)));
    }

    [Fact]
    public void PackedAndSingleElementsAppendInOrder()
    {
        // Field 2 comes twice: as a packed run of two values, 12-02-01-02, and then as a single
        // value, 10-03. A reader must take both forms and keep their order.
        var update = Messages.Decode<Kafka.UserUpdate>(Bytes("12-02-01-02-10-03"));
        Assert.Equal([1, 2, 3], update.Types.Select(type => (int)type));
    }

    [Fact]
    public void LaterEntryOfAMapReplacesTheEarlier()
    {
        var first = Messages.Encode(new GameHall.RedDotData { Datas = { ["mail"] = 2 } });
        var second = Messages.Encode(new GameHall.RedDotData { Datas = { ["mail"] = 3 } });
        // Two bodies joined end to end read as one message, so the key "mail" occurs twice and the
        // later value wins.
        var dots = Messages.Decode<GameHall.RedDotData>([.. first, .. second]);
        Assert.Equal(3, Assert.Single(dots.Datas).Value);
    }

    [Theory]
    [InlineData("08", "a tag without its value")]
    [InlineData("0A-01-05", "a wire type that does not fit the field")]
    [InlineData("1A-7F-01", "a length beyond the end")]
    [InlineData("1A-FF-FF-FF-FF-07", "a length of two thousand million")]
    [InlineData("FF-FF-FF-FF-FF-FF-FF-FF-FF-FF-FF", "an endless number")]
    public void DamagedBodyIsToldFromAnEmptyOne(string bytes, string what)
    {
        Assert.False(Messages.TryDecode<GameHall.LoginResponse>(Bytes(bytes), out _), what);
        // No bytes at all is a valid message, so a failure above means damage and not mere absence
        // of fields.
        Assert.True(Messages.TryDecode<GameHall.LoginResponse>([], out _));
    }

    [Fact]
    public void NoMemoryIsTakenForALengthThatTheBodyDoesNotHold()
    {
        // The inner message claims a text of 1,073,741,823 bytes but holds only two. A reader that
        // reserves memory by the claimed length would take a gigabyte.
        var body = Bytes("1A-08-1A-FF-FF-FF-FF-03-61-62");
        // The first reading is not measured, because it may also allocate what is set up once for
        // the type.
        Messages.TryDecode<GameHall.LoginResponse>(body, out _);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.False(Messages.TryDecode<GameHall.LoginResponse>(body, out _));
        Assert.True(GC.GetAllocatedBytesForCurrentThread() - before < 100_000);
    }

    [Fact]
    public void EveryMessageWritesAndReadsBack()
    {
        var types = typeof(Messages).Assembly.GetTypes().Where(type => type.GetCustomAttribute<ProtoContractAttribute>() != null && !type.IsEnum).ToList();
        // Guards the loop: if the search found no types, the test would otherwise pass without
        // checking anything.
        Assert.True(types.Count > 1600);
        foreach (var type in types)
        {
            var message = Messages.Create(type);
            Fill(message, 3);
            var body = Messages.Encode(message);
            Assert.True(Messages.TryDecode(type, body, out var back, out var failure), $"{type}: {failure}");
            // The second encoding is compared with the first, so a field lost or changed in
            // reading shows without comparing objects member by member.
            Assert.True(body.AsSpan().SequenceEqual(Messages.Encode(back)), $"{type} reads back as another message");
        }
    }

    [Fact]
    public void MessageKeptAsJsonIsTheSameMessage()
    {
        var reply = new GameHall.PropResponse
        {
            Configs = { new GameHall.PropConfig { Id = 3, Sort = 0, languageConfigs = { new GameHall.MultiLanguageConfig { Content = "سلام" } } } },
            accountProps = { new GameHall.AccountProp { itemId = 3, Num = 4 } }
        };
        var back = JsonText.Read<GameHall.PropResponse>(JsonSerializer.Serialize(reply, JsonText.Options));
        // Encoded bytes are compared, so anything that JSON loses or alters in the nested lists or
        // the Arabic text shows up here.
        Assert.Equal(Messages.Encode(reply), Messages.Encode(back!));
    }

    /// <summary>
    /// Gives each protocol member of a message a value. Lists and maps are filled in place, other
    /// members are assigned if they have a setter. Arrays are lists of fixed size, so they skip the
    /// first branch and get a new array from Sample.
    /// </summary>
    static void Fill(object message, int depth)
    {
        foreach (var property in message.GetType().GetProperties().Where(property => property.IsDefined(typeof(ProtoMemberAttribute))))
        {
            var type = property.PropertyType;
            if (property.GetValue(message) is IList { IsFixedSize: false } list)
            {
                // Two entries show that repeated elements keep their count. At depth 0 a message
                // has no sample, and the list stays empty.
                if (Sample(type.GetGenericArguments()[0], depth) is { } element) { list.Add(element); list.Add(element); }
            }
            else if (property.GetValue(message) is IDictionary map)
                map.Add(Sample(type.GetGenericArguments()[0], depth)!, Sample(type.GetGenericArguments()[1], depth));
            else if (property.CanWrite && Sample(type, depth) is { } value)
                property.SetValue(message, value);
        }
    }

    /// <summary>
    /// Makes a value for a type, and for a message fills it one level shallower. Starting from 3,
    /// messages are nested three levels deep, and then null ends the recursion, which types that
    /// contain themselves would otherwise never leave.
    /// </summary>
    static object? Sample(Type type, int depth)
    {
        if (type == typeof(string)) return "سلام 1";
        if (type.IsEnum) return Enum.GetValues(type).GetValue(Enum.GetValues(type).Length - 1);
        if (type.IsPrimitive) return Convert.ChangeType(1, type);
        if (type.IsArray)
        {
            var array = Array.CreateInstance(type.GetElementType()!, 2);
            // Only the second element is set; the first keeps its default, so a byte array becomes
            // 0, 1 and a leading zero is tested too.
            array.SetValue(Sample(type.GetElementType()!, depth), 1);
            return array;
        }
        // Tested after the simple types, so that even the deepest message still gets its texts and
        // numbers.
        if (depth == 0) return null;
        var message = Messages.Create(type);
        Fill(message, depth - 1);
        return message;
    }

    /// <summary>
    /// FromHexString accepts no separators, so the dashes go first.
    /// </summary>
    static byte[] Bytes(string hex) => Convert.FromHexString(hex.Replace("-", ""));
}
