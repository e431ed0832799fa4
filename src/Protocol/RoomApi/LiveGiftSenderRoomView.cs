namespace Web;

// Which game and which letter it belongs to, as the client keeps it.
public partial class LiveGiftSenderRoomView
{
    public long game_id;
    public string time = "";
    public string showTime = "";
}
