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

        public static string KeyOf(Type kind, int command) => $"{kind.FullName}_{command}";
    }

    public sealed class HallMessageBody : MessageBodyBase
    {
        public HallMessageBody(Command command, string desc = "") : base((int)command, desc, true)
        {
        }

        public HallMessageBody(MessageTypeV2 command, string desc = "") : base((int)command, desc, true)
        {
        }
    }

    public sealed class GatewayMessageBody(MessageTypeV2 command, string desc = "", bool isThread = false) : MessageBodyBase((int)command, desc, isThread);

    public sealed class GameMessageBody(ChessGame.Command command, string desc = "") : MessageBodyBase((int)command, desc);
}

namespace Vorna
{
    public sealed class RoomMessageBody(Enums.Pck command, string desc = "", bool invokeThread = false)
        : global::Net.Message.MessageBodyBase((int)command, desc, invokeThread);
}
