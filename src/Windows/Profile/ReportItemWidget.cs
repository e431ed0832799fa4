using Vorna.Engine;

namespace Vorna;

/// <summary>One reason of a report.</summary>
public sealed class ReportItemWidget : Component
{
    [Bind] public readonly ReportType reportType;

    Toggle? found;

    public Toggle toggle => found ??= GetComponent<Toggle>()!;
}
