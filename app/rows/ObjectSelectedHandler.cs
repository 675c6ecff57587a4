/*
 * Hands the one chosen sky object to whoever handles the choice.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

public delegate void ObjectSelectedHandler(SkyObject skyObject);
