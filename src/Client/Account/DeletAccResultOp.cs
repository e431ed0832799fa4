namespace Vorna;

public enum DeletAccResultOp
{
    GEIINFO = 1,
}
