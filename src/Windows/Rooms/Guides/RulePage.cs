using System.Globalization;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>A window with one of the server's pages: the one of its own name.</summary>
public abstract class RulePage : PopupUIBase
{
    [Bind("Panel/web")] protected readonly WebView web = null!;

    protected override void UpdateInfo() => web.Load(string.Create(CultureInfo.InvariantCulture, $"{RuleDefine.ConcatH5Url($"{GetType().Name}.html")}?lang={LanguageManager.Inst.LangID}"));
}
