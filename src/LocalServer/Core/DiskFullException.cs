namespace Vorna.LocalServer;

/// <summary>There was no room for what was to be written, and nothing of it is kept.</summary>
public sealed class DiskFullException(Exception? cause = null) : IOException("The disk is full", cause);
