namespace GameHall;

public partial class AccountEmojiConfig
{
    /// <summary>Comes with the program, not from the server; travels as a text.</summary>
    public bool isLocal;

    public string? gameMsg;
    public string? privateMsg;

    /// <summary>The name of the animation.</summary>
    public string? spine;

    public bool defaultUnlock;
}

public partial class ConsumeRecordTypeConfig
{
    /// <summary>The record page shows the entries of this kind.</summary>
    public bool Unfold;
}
