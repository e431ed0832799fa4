namespace GameHall;

public partial class OrnamentsFaceItem
{
    /// <summary>The frame showed a discount when it was last displayed.</summary>
    public bool IsEverDiscount;
}
