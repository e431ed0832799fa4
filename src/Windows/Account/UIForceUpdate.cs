using Vorna.Engine;

namespace Vorna;

/// <summary>The server takes only newer clients: there is no way round the update.</summary>
public sealed class UIForceUpdate : TopUIBase
{
    [Bind("btn_update")] readonly Button btnUpdate = null!;

    protected override void InitComponent() => Bind(btnUpdate, static () => OSUtils.GotoStore());
}
