namespace Vorna.Engine;

/// <summary>The dark sheet behind a box. A press there turns to nothing else: whoever writes in the box goes on.</summary>
public sealed class Backdrop : Component;
