// The support chat with its assistant.
import '../support/chat/chat-page.ts'
import { ZELU_KB } from '../support/assistant/knowledge.ts'

Object.assign(window, { ZELU_KB })
