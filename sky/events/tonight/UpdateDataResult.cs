namespace Ostrel.Sky.SkyCalculator;

/// <summary>Whether tonight's data will tell when it is ready.</summary>
public enum UpdateDataResult { NotNeeded = 0, Complete = 1, WaitForRefresh = 2 }
