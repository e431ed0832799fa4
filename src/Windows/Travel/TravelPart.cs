using System.Globalization;

namespace Vorna;

/// <summary>A part of the journey's screen, which shows one thing by itself. What it does in several steps is a routine of the screen: a new login ends it.</summary>
public abstract class TravelPart : BaseBehaviour
{
    protected static UITravel Screen => UITravel.Current!;

    protected static TravelController Rules => Screen.Controller;

    protected static VornaTravelLogic Logic => VornaTravelLogic.Inst;

    protected static VornaTravelData Data => VornaTravelLogic.Inst.LogicData;

    protected static TutorialController Tutorial => TutorialController.Inst;

    public static string Number(long number) => number.ToString("#,0", CultureInfo.InvariantCulture);

    public static string Level(int car) => TextFormat.Fill(LocalizationManager.GetLocalizationData("travel_level"), car);

    public static string Times(long rate) => string.Create(CultureInfo.InvariantCulture, $"X{rate}");
}
