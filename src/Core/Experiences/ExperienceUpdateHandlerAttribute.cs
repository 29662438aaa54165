namespace Core.Experiences;

public sealed class ExperienceUpdateHandlerAttribute(string keyID, int priority = 0)
    : HandleAttributeBase(ExperienceEventSignal.UPDATED_PREFIX + keyID, null, priority);
