using Vorna.Engine;

namespace Vorna;

/// <summary>Leads through the scripted first game.</summary>
public sealed class LudoGuideManager : Component;
