namespace Ostrel.NoctovaPro;

/// <param name="index">Of the link.</param>
public delegate void TimeClickedEventHandler(int index);
