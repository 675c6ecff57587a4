using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Search;

/// <param name="objects">Those of the wanted objects that the server knows, in the order in which they were wanted.</param>
public delegate void ServerObjectsCompletionHandler(List<SkyObject> objects);
