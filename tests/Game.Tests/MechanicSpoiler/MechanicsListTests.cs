/*
 * Compares both key lists sorted, so a missing, extra or repeated key fails.
 */
using Game.MechanicSpoiler;
using Xunit;

namespace Game.Tests.MechanicSpoiler;

public class MechanicsListTests
{
    [Fact]
    public void Every_mechanic_has_a_picture_that_announces_it() =>
        Assert.Equal(MechanicsList.GetList().Order(), MechanicSpoilerAsset.All.Select(asset => asset.Key).Order());
}
