namespace Vorna.LocalServer;

/// <summary>There was no room for what was to be written, and nothing of it is kept.</summary>
/// <param name="isHeld">It isn't the disk: another program holds the database.</param>
public sealed class DiskFullException(Exception? cause = null, bool isHeld = false) : IOException(isHeld ? "Another program holds the database" : "The disk is full", cause)
{
    public bool IsHeld => isHeld;
}
