namespace Vorna;

public enum GuideStepStatus
{
    ENTER = 1,
    FINISH = 2,
    SKIP = 3,
}
