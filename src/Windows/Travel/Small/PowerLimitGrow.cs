using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>More energy comes back by itself.</summary>
public sealed class PowerLimitGrow : BaseAutoClosePopup
{
    [Bind] readonly Text txtGrowNum = null!;

    public void Show(int growNum, float time, Action? callback)
    {
        txtGrowNum.Content = growNum.ToString(CultureInfo.InvariantCulture);
        ShowAutoClose(time, callback);
    }
}
