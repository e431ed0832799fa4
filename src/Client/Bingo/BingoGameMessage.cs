namespace Vorna;

/// <summary>The way into the round that is played.</summary>
public sealed class BingoGameMessage
{
    public int ServerId;
    public long RoomId;
    public string Token = "";
    public BingoGame.VoiceSDK SDKType;
}
