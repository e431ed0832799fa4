using System.Runtime.CompilerServices;

namespace Vorna;

/// <summary>
/// Something that a window can be told while it is seen, and what belongs to it: <c>UIDataMgr.UIMatching.Tell(MatchOP.SET_INFO, stake, request)</c>.
/// The window says in <c>RegisterEvents</c> what it does then: <c>Hear(MatchOP.SET_INFO, SetInfo)</c>.
/// </summary>
public sealed class UIMessage([CallerMemberName] string name = "")
{
    public override string ToString() => name;
}

/// <inheritdoc cref="UIMessage"/>
public sealed class UIMessage<T>([CallerMemberName] string name = "")
{
    public override string ToString() => name;
}

/// <inheritdoc cref="UIMessage"/>
public sealed class UIMessage<T1, T2>([CallerMemberName] string name = "")
{
    public override string ToString() => name;
}
