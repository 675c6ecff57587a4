namespace Ostrel.Sky.Data;

/// <param name="saved">The server's answer was read and stored, or the last one is too young for another.</param>
/// <param name="notModified">Nothing new was there.</param>
/// <param name="data">What came.</param>
public delegate void DownloadAndSaveCallback<in T>(bool saved, bool notModified, T? data) where T : class;
