namespace Vorna;

/// <summary>What a number is entered for.</summary>
public enum UseType
{
    Friend = 0,
    Room = 1,
    VipRoom = 2,
    Team = 3,
}

/// <summary>What the number entry opens with; the callback takes the confirmed number.</summary>
public sealed class AddFriendData(UseType useType, Action<long>? confrim)
{
    public readonly UseType useType = useType;
    public readonly Action<long>? confrim = confrim;
}
