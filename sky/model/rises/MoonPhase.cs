namespace Ostrel.Sky;

public enum MoonPhase { Full, WaningGibbous, LastQuarter, WaningCrescent, New, WaxingCrescent, FirstQuarter, WaxingGibbous, None }
