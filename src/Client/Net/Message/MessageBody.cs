using System.Globalization;
using ChatRoom;
using GameHall;

namespace Net.Message
{
    /// <summary>Marks the method that handles one command of one protocol. Its first parameter says what the body decodes into.</summary>
    [AttributeUsage(AttributeTargets.Method)]
    public abstract class MessageBodyBase : Attribute
    {
        protected MessageBodyBase(int command, string desc, bool invokeThread = false)
        {
            Command = KeyOf(GetType(), command);
            Desc = desc;
            InvokeThread = invokeThread;
        }

        /// <summary>The key in the registry: the protocol and the number.</summary>
        public string Command { get; }

        public string Desc { get; }

        /// <summary>While the app is paused the handler runs at once, on the thread that received the message.</summary>
        public bool InvokeThread { get; }

        /// <summary>Answers have the keys of their protocol.</summary>
        public static string KeyOf(Type kind, int command) => $"{(kind.BaseType == typeof(MessageBodyBase) ? kind : kind.BaseType!).FullName}_{command}";

        /// <summary>Whether the method gets the message. Of a refusal the player is told instead.</summary>
        public virtual bool IsDone(object message) => true;

        /// <summary>An answer of the hall or the gateway.</summary>
        protected static bool IsSuccess(object answer)
        {
            if (Read(answer, "Result") == (int)OperateResult.Success)
                return true;
            Vorna.HallToast.Show((ErrorCode)Read(answer, "Code"));
            return false;
        }

        protected static int Read(object answer, string member) =>
            Convert.ToInt32(answer.GetType().GetProperty(member)!.GetValue(answer), CultureInfo.InvariantCulture);
    }

    public class HallMessageBody : MessageBodyBase
    {
        public HallMessageBody(Command command, string desc = "") : base((int)command, desc, true)
        {
        }

        public HallMessageBody(MessageTypeV2 command, string desc = "") : base((int)command, desc, true)
        {
        }
    }

    /// <summary>An answer to what the player did. Its method gets only what was done; a refusal is told to him by itself.</summary>
    public sealed class HallAnswer(Command command, string desc = "") : HallMessageBody(command, desc)
    {
        public override bool IsDone(object message) => IsSuccess(message);
    }

    public class GatewayMessageBody(MessageTypeV2 command, string desc = "", bool isThread = false) : MessageBodyBase((int)command, desc, isThread);

    /// <inheritdoc cref="HallAnswer"/>
    public sealed class GatewayAnswer(MessageTypeV2 command, string desc = "") : GatewayMessageBody(command, desc)
    {
        public override bool IsDone(object message) => IsSuccess(message);
    }

    public sealed class GameMessageBody(ChessGame.Command command, string desc = "") : MessageBodyBase((int)command, desc);
}

namespace Vorna
{
    public class RoomMessageBody(Enums.Pck command, string desc = "", bool invokeThread = false)
        : global::Net.Message.MessageBodyBase((int)command, desc, invokeThread);

    /// <inheritdoc cref="global::Net.Message.HallAnswer"/>
    public sealed class RoomAnswer(Enums.Pck command, string desc = "") : RoomMessageBody(command, desc)
    {
        public override bool IsDone(object message) => RoomToast.IsDone(Read(message, "Code"));
    }
}
