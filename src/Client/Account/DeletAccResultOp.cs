using GameHall;

namespace Vorna;

public static class DeletAccResultOp
{
    public static readonly UIMessage<StopAccountInfoResponse> GEIINFO = new();
}
