namespace Web;

/// <summary>An answer with news that the server tells only once. When it is outdated and asked for again, they go over into the new one.</summary>
public interface ITellsOnce
{
    void TakeNews(object older);
}

public partial class RespRoomBadge : ITellsOnce
{
    public void TakeNews(object older) => ExpiredBadge ??= ((RespRoomBadge)older).ExpiredBadge;
}

public partial class RespRoomMicWave : ITellsOnce
{
    public void TakeNews(object older) => ExpiredMicwave ??= ((RespRoomMicWave)older).ExpiredMicwave;
}
