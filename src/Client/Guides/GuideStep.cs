namespace Vorna;

public sealed class GuideStep
{
}
