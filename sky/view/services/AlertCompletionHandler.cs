namespace Ostrel.NoctovaPro;

/// <param name="success">The user has pressed OK.</param>
public delegate void AlertCompletionHandler(bool success);
