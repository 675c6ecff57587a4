namespace Ostrel.NoctovaPro;

/// <param name="StartDate">Julian date.</param>
/// <param name="Index">Its row.</param>
public readonly record struct InfoEventListItem(double StartDate, int Index);
