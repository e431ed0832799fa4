using Vorna.Engine;

namespace Vorna;

/// <summary>Marks where something is played, so that what floats keeps out of it.</summary>
public sealed class Playground : Component;
