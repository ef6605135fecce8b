/*
 * Lets somebody choose JSON files, build a bundle from them, and download or copy the result.
 * showNormBuilder puts the page into the app element and connects the controls; choose reads the
 * files and leaves their contents in parsed, from which build makes the bundle when the button is
 * pressed. Each new selection clears the earlier contents and result first, so the two cannot get
 * out of step.
 */
import './builder-page.css'
import { downloadText } from '../../../frame/device/download-text.ts'
import { html, type Markup } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { COHORT_TARGET } from '../candidate-norm.ts'
import { collectSessions } from '../collect-sessions.ts'
import { buildBundle } from '../norm-builder.ts'
import { buildResult } from './build-result.ts'

/** The page on which a researcher makes candidate norms from exported sessions. Nothing leaves the device. */

const page = (): Markup => html`
  <div class="norms">
    <header>
      <h1>تدوین مدل پژوهشی هنجار شناختی</h1>
      <p>خروجی این ابزار نامزد پژوهشی است و به‌طور خودکار در امتیازدهی فعال نمی‌شود. کد ثابت شرکت‌کننده، داده خام و مشخصات اجرای نسخه فعلی لازم است. داده‌های دستگاه‌های مختلف باید جداگانه بررسی شود؛ حجم نمونه به‌تنهایی اعتبار هنجار را اثبات نمی‌کند.</p>
      <p>داده‌ای را انتخاب کنید که با حالت گردآوری داده در صفحه <code>cognitive</code> (با نشانی <code>cognitive?research=1</code>) یا با خروجی JSON برنامه ذخیره شده است. برای هر آزمون یک مدل پیوسته براساس سن و جنسیت ساخته و در فایل <code>cog-norms.json</code> فقط برای بررسی پژوهشی ارائه می‌شود. مقایسه هنجاری به مرجع سازگار و بازبینی‌شده نیاز دارد و رتبه‌بندی رشته‌ها مسیر اعتبارسنجی جداگانه‌ای دارد.</p>
      <p>همه پردازش‌ها روی همین دستگاه انجام می‌شود و هیچ داده‌ای ارسال نمی‌شود.</p>
    </header>
    <section class="card">
      <label class="btn-secondary">
        انتخاب فایل‌های JSON
        <input id="files" class="visually-hidden" type="file" accept=".json,application/json" multiple>
      </label>
      <button type="button" id="build" class="btn-primary" disabled>تدوین هنجار</button>
      <p id="status" role="status">فایلی انتخاب نشده است.</p>
      <ul id="read"></ul>
    </section>
    <section id="result" class="card" hidden></section>
  </div>`

/**
 * The cast hides a missing element, so ask only for ids that are on the page: bundle, download and
 * copy exist only once build has drawn the result.
 */
const element = <T extends HTMLElement>(id: string) => document.getElementById(id) as T

/** What was read from the files of the latest selection. */
let parsed: unknown[] = []
/**
 * Number of the latest selection, by which choose tells whether its files are still the wanted
 * ones.
 */
let selection = 0

interface ReadFile {
  name: string
  /** undefined when the file could not be read. */
  content?: unknown
}

/**
 * Catches a failed read or parse itself, so one broken file cannot make Promise.all in choose
 * reject. JSON.parse never returns undefined, so a missing content marks failure clearly, while a
 * file holding null still counts as read.
 */
async function read(file: File): Promise<ReadFile> {
  try {
    return { name: file.name, content: JSON.parse(await file.text()) }
  } catch {
    return { name: file.name }
  }
}

/** One line for each file: what it holds, or why it is of no use. */
function fileLine({ name, content }: ReadFile): Markup {
  const sessions = collectSessions(content).length
  const [kind, text] =
    content === undefined
      ? ['bad', 'فایل معیوب بود و کنار گذاشته شد.']
      : sessions
        ? ['good', `${persianDigits(sessions)} جلسه`]
        : ['bad', 'جلسه‌ای در این فایل پیدا نشد.']
  return html`<li class="${kind}"><bdi data-no-i18n>${name}</bdi><span>${text}</span></li>`
}

async function choose(files: readonly File[]): Promise<void> {
  const mine = ++selection
  parsed = []
  element<HTMLButtonElement>('build').disabled = true
  element('read').replaceChildren()
  // A result speaks about the files that it was made from.
  element('result').hidden = true
  element('result').replaceChildren()
  element('status').textContent = 'فایلی انتخاب نشده است.'
  // The counter has already gone up, so even an empty selection discards files that are still
  // being read.
  if (!files.length) return
  const done = await Promise.all(files.map(read))
  // Another selection has been made meanwhile.
  if (mine !== selection) return
  // Good means only that the JSON could be parsed: a file without sessions counts here too and
  // enables the button.
  const good = done.filter(({ content }) => content !== undefined)
  const bad = done.length - good.length
  parsed = good.map(({ content }) => content)
  element<HTMLButtonElement>('build').disabled = !good.length
  // File names can contain markup; they pass through html, which escapes them, before they reach
  // innerHTML.
  element('read').innerHTML = html`${done.map(fileLine)}`.text
  element('status').textContent =
    `${persianDigits(good.length)} فایل خوانده شد${bad ? `؛ ${persianDigits(bad)} فایل معیوب بود و کنار گذاشته شد` : ''}.`
}

async function copy(text: string): Promise<void> {
  try {
    await navigator.clipboard.writeText(text)
  } catch {
    // When the clipboard cannot be written, the text is at least selected, ready to be copied by
    // hand.
    element<HTMLTextAreaElement>('bundle').select()
  }
}

function build(): void {
  // The contents of all files go in as one list, so a session that occurs in two files is
  // recognised as a duplicate.
  const { bundle, report } = buildBundle(parsed)
  const text = JSON.stringify(bundle)
  const card = element('result')
  card.innerHTML = html`
    <h2>نتیجه</h2>
    ${buildResult(bundle, report, COHORT_TARGET)}
    <textarea id="bundle" dir="ltr" readonly rows="6" aria-label="cog-norms.json">${text}</textarea>
    <div class="buttons">
      <button type="button" id="download" class="btn-primary">دانلود cog-norms.json</button>
      <button type="button" id="copy" class="btn-secondary">رونوشت متن</button>
    </div>`.text
  card.hidden = false
  // The buttons exist only after innerHTML is set. Each build replaces them along with their
  // listeners, so no click downloads an older text.
  element('download').addEventListener('click', () => downloadText('cog-norms.json', text))
  element('copy').addEventListener('click', () => copy(text))
}

export function showNormBuilder(): void {
  element('app').innerHTML = page().text
  element<HTMLInputElement>('files').addEventListener('change', event =>
    choose([...((event.target as HTMLInputElement).files ?? [])]),
  )
  element('build').addEventListener('click', build)
}
