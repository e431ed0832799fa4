namespace Vorna;

/// <summary>What the page of the chests is told.</summary>
public static class SkinBoxOp
{
    public static readonly UIMessage Update = new();
    public static readonly UIMessage UpdateSkinChest = new();
    public static readonly UIMessage SkinSlotOpen = new();
}
